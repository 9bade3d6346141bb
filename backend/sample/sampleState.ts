/*
 * Builds the state a backend starts with. The record builders run first, some fed with the results
 * of others, and their lists are grouped by resource name; each record is then copied into a new
 * store, and the state wraps that store with accounts and empty sessions, files and links.
 */
import { formRecords } from '../forms/sampleForms.ts'
import { markAsRead } from '../documents/readMap.ts'
import { openShiftRecords } from '../shiftSwaps/openShifts.ts'
import { swapRecords } from '../shiftSwaps/sampleSwaps.ts'
import type { BackendState } from '../state.ts'
import { Store } from '../store.ts'
import { taskRecords } from '../tasks/sampleTasks.ts'
import { sampleAccounts } from './accounts.ts'
import { clockingRecords } from './clockings.ts'
import { companies, companyRecord } from './companies.ts'
import { employeeRecord } from './employees.ts'
import { requestRecords } from './requests.ts'
import { roster, type CompanyKey } from './roster.ts'

/** A backend as it starts: the sample companies around the present moment, and nobody signed in. */
export function sampleState(now: () => Date): BackendState {
  // Read once, so that all records agree on the present; the state keeps the function itself.
  const start = now()
  const requests = requestRecords(start)
  const tasks = taskRecords(start)
  const forms = formRecords(start)
  const employees = roster.map((member) => employeeRecord(member, start))
  const swaps = swapRecords(employees, start)
  // tasks and forms bring their own requests lists, which the later requests key replaces. That is
  // why both are spread into it again.
  const records = {
    ...tasks,
    ...forms,
    companies: (Object.keys(companies) as CompanyKey[]).map((key) => companyRecord(key, start)),
    employees,
    open_shifts: openShiftRecords(start),
    requests: [
      ...requests,
      ...tasks.requests,
      ...forms.requests,
      ...swaps,
      ...clockingRecords(requests, start),
    ],
  }
  const store = new Store()
  for (const [resource, list] of Object.entries(records)) {
    // Through JSON, as every record travels: what is absent here is absent there.
    for (const record of JSON.parse(JSON.stringify(list)) as typeof list) store.save(resource, record)
  }
  // Works on the store, so it has to follow the saving.
  markAsRead(store, start)
  return {
    store,
    accounts: sampleAccounts(),
    sessions: new Map(),
    sessionOverStatus: 206,
    files: new Map(),
    magicLinks: [],
    now,
  }
}
