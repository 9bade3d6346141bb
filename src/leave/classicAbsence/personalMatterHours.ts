import dayjs from 'dayjs'
import { onScopeDispose, ref, watch } from 'vue'
import { isModuleAllowedEmployee } from '@/core/accessRules'
import { getCompany } from '@/core/companies'
import { getEmployeeFromId } from '@/core/people'
import { rootScope } from '@/core/rootScope'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { personal_matters_calculator_back } from '../personalMatters'

const pause = 500

/** The hours that the owner of the absence has left with it; nothing while they are not known. */
export function personalMatterHours(screen: AnyRequest) {
  const pending_days_value = ref<number>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let latest = 0

  async function show_personal_matters(): Promise<void> {
    const lookup = ++latest
    const { request } = screen
    const owner = getEmployeeFromId(request?.employees_id?.toString())
    const company = getCompany(owner?.companies_id)
    let hours: number | undefined
    try {
      if (request && owner && isModuleAllowedEmployee('personal_matter', owner, company)) {
        const until = dayjs().endOf('year').toDate()
        const { public_calendars } = rootScope
        const balance = await personal_matters_calculator_back(
          owner,
          company,
          until,
          request,
          public_calendars,
        )
        hours = Number(balance.pending_eoy.toFixed(2))
      }
    } catch (error) {
      console.error('err calculating pm', error)
    }
    if (lookup === latest) pending_days_value.value = hours
  }

  // The description costs no hours, so writing it counts nothing anew.
  watch(
    () => {
      const { startDate, endDate, startTime, endTime } = screen.data
      return [
        screen.request?._id,
        screen.request?.status,
        ...[startDate, endDate, startTime, endTime].map((date) => date?.getTime()),
      ].join()
    },
    () => {
      clearTimeout(timer)
      timer = setTimeout(show_personal_matters, pause)
    },
    { immediate: true },
  )
  onScopeDispose(() => clearTimeout(timer))

  return pending_days_value
}
