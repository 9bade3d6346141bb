import { forEngine } from '@/core/session'
import type { Company, Employee, Request } from '@/core/types'
import type { PersonalMatterBalance } from '@/quadrant/leaveBalance'
import type { Calendar, QuadrantCompany, QuadrantEmployee } from '@/quadrant/types'
import { isWithdrawn } from '@/requests/rules/status'

/**
 * The hours for personal matters that an employee has left up to a date, worked out on the phone. A request that is being
 * filed or changed counts as it is given. Fails when a record is missing.
 */
export async function personal_matters_calculator_back(
  employee: Employee | undefined,
  company: Company | undefined,
  until: Date,
  request: Request | undefined,
  public_calendars: Calendar[] | undefined,
): Promise<PersonalMatterBalance> {
  const person = forEngine<QuadrantEmployee>(employee)
  const firm = forEngine<QuadrantCompany>(company)
  if (!person || !firm || !public_calendars) throw new Error('Nobody or nothing to count for')
  const { leave_account, personal_matter_balance } = await import('@/quadrant/leaveBalance')
  const hasGone = isWithdrawn(request)
  // The employee's record may have been read while it still took its hours.
  if (hasGone) person.absences = person.absences?.filter(({ request_id }) => request_id !== request?._id)
  const data = hasGone ? undefined : request?.data
  const asked = data && {
    request_id: request?._id,
    request_type: 'absence',
    request_subtype: data.absence_type,
    startDate: data.startDate ?? undefined,
    endDate: data.endDate ?? data.startDate ?? undefined,
    startTime: data.startTime ?? undefined,
    endTime: data.endTime ?? undefined,
  }
  const [entry] = forEngine<QuadrantEmployee>({ absences: asked && [asked] })?.absences ?? []
  return personal_matter_balance(leave_account(person, firm, until, public_calendars, entry))
}
