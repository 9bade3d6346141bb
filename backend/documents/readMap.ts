import { parts, type Store, type StoredRecord } from '../store.ts'

const MONTHS_READ_LATE = 2

/** The read marks of somebody who has used the app for a while, and has yet to open what came lately. */
function readMap(employee: StoredRecord, company: StoredRecord | undefined, now: Date): StoredRecord {
  const lately = new Date(now)
  // Whole months, else one of the payslips would be read already at the end of a month.
  lately.setUTCMonth(now.getUTCMonth() - MONTHS_READ_LATE, 1)
  const map: StoredRecord = { _id: employee._id }
  const companyPapers = company ? parts(company, 'documents').slice(0, -2) : []
  for (const { hmac, name, date } of [...parts(employee, 'documents'), ...companyPapers]) {
    const day = new Date(String(date))
    if (day > lately) continue
    map[`${String(hmac)}${String(name).replaceAll('.', '_')}`] = { read_date: day.toISOString() }
  }
  return map
}

export function markAsRead(store: Store, now: Date): void {
  for (const employee of store.list('employees')) {
    const company = store.find('companies', String(employee.companies_id))
    store.save('notifications', readMap(employee, company, now))
  }
}
