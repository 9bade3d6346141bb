import { isOwnUpload } from '../masterData/fileTypes.ts'
import { managesCompany, myEmployeeIds, type Call } from '../protocol/call.ts'
import { parts, type StoredRecord } from '../store.ts'

/** Whether the call may add or take away such a file: payslips and contracts come from the company alone. */
export function mayChangeFile(entity: string, holder: StoredRecord, type: string, call: Call): boolean {
  if (entity === 'companies') return managesCompany(call, holder._id)
  if (entity !== 'employees') return true
  if (managesCompany(call, holder.companies_id)) return true
  return myEmployeeIds(call).includes(holder._id) && (type === 'profile_picture' || isOwnUpload(type))
}

/**
 * The name under which an upload is kept. Phones name files by day and type, so a second photo of one day comes with the
 * name of the first; the same content again is the same document, sent twice.
 */
export function keptName(holder: StoredRecord, type: string, name: string, hmac: string): string {
  if (!isOwnUpload(type)) return name
  const known = parts(holder, 'documents').filter((one) => one.type === type)
  const [, stem, extension] = /^(.*?)(\.[^.]*)?$/s.exec(name)!
  for (let number = 1; ; number++) {
    const free = number === 1 ? name : `${stem}_${number}${extension ?? ''}`
    const same = known.find((one) => one.name === free)
    if (!same || same.hmac === hmac) return free
  }
}
