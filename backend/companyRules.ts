/*
 * Decides which companies and employees a call may list, read and change. Reading reaches across
 * the caller's group, while writing takes a manager or, for an employee, the person concerned.
 * Employees go out with summaries worked out from the store at that moment, and a save can carry
 * personal details over to the same person's other records.
 */
import { companiesInScope, companyGroup, managesCompany, myEmployeeIds, type Call } from './protocol/call.ts'
import { queryList } from './protocol/listQuery.ts'
import { isOn, text } from './protocol/params.ts'
import type { ResourceRules } from './protocol/rules.ts'
import { lastClockings, summarise, type Summaries } from './requests/summaries.ts'
import type { StoredRecord } from './store.ts'

export const companyRules: ResourceRules = {
  list(call) {
    const asked = text(call.params, '_id')
    const visible = isOn(call.params, 'related_companies') ? companyGroup(call) : [call.companyId]
    // With `related_companies` the whole group stays in and `_id` narrows nothing here. Without it
    // only the caller's company can remain, so asking for another one's `_id` gives an empty list.
    const ids = visible.filter((id) => id === asked || !asked || isOn(call.params, 'related_companies'))
    return queryList(
      call.state.store.list('companies').filter(({ _id }) => ids.includes(_id)),
      call.params,
    )
  },
  mayRead: (company, call) => companyGroup(call).includes(company._id),
  mayWrite: (company, call) => managesCompany(call, company._id),
}

export const employeeRules: ResourceRules = {
  list(call) {
    const scope = companiesInScope(call)
    // Worked out once for the whole list, not again for each employee.
    const summaries = summarise(call.state.store)
    const people = call.state.store
      .list('employees')
      .filter(({ companies_id }) => scope.includes(String(companies_id)))
      .map((employee) => withSummaries(employee, summaries))
    return queryList(people, call.params)
  },
  mayRead: (employee, call) => companyGroup(call).includes(String(employee.companies_id)),
  mayWrite: (employee, call) =>
    myEmployeeIds(call).includes(employee._id) || managesCompany(call, employee.companies_id),
  beforeSave(employee, call) {
    if (isOn(call.params, 'related_companies')) tellRelatedCompanies(employee, call)
    return employee
  },
  present: (employee, call) => withSummaries(employee, summarise(call.state.store)),
  derived: ['absences', 'presences', 'clocking'],
}

const personalFields = [
  ...['firstName', 'lastName', 'lastName2', 'nationality', 'gender', 'birthdayDate', 'socialSecurityNumber'],
  ...['phone', 'address', 'emergency_contact_name', 'emergency_contact_phone'],
]

/** Whoever works for several companies of a group is the same person in each. */
function tellRelatedCompanies(employee: StoredRecord, call: Call): void {
  // Only people who save their own record pass here; a manager's change to somebody else stays in
  // that one record.
  const own = myEmployeeIds(call)
  if (!own.includes(employee._id)) return
  // A field missing from the saved record is copied as `undefined`, so a phone removed here goes
  // from the other records too.
  const personal = Object.fromEntries(personalFields.map((field) => [field, employee[field]]))
  for (const id of own) {
    const other = id === employee._id ? undefined : call.state.store.find('employees', id)
    if (other) call.state.store.save('employees', { ...other, ...personal })
  }
}

/** An employee's record carries short forms of that person's absences and clockings. */
export function withSummaries(employee: StoredRecord, { absences, presences }: Summaries): StoredRecord {
  const clockings = presences.get(employee._id) ?? []
  return {
    ...employee,
    absences: absences.get(employee._id) ?? [],
    presences: clockings,
    clocking: lastClockings(clockings.filter(({ type }) => type === 'clocking')),
  }
}
