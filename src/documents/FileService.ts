import { callFailure } from '@/core/CallFailure'
import { snapshotOf } from '@/core/dates'
import { http, type QueryParams } from '@/core/http'
import { receiveStored } from '@/core/resourceProtocol'
import { rootScope } from '@/core/rootScope'
import type { BackendRecord, DocumentEntry, Employee, FileType } from '@/core/types'
import { readFile } from '@/platform/files'
import { fileAddress } from './fileAddress'
import { classicFileName, newerFileName, type NameParts } from './fileNames'

/** Whatever owns files: an employee, a company, a request or a task. */
export interface FileHolder extends BackendRecord {
  firstName?: string
  lastName?: string
  name?: string
  employee?: Partial<Employee>
  employees_id?: string | string[]
}

interface FileRules {
  /** The newer views name and address the same files a little differently. */
  newer?: boolean
  /** Newer views only: "payroll" keeps the company's name out of file names. */
  subentity?: 'employees' | 'payroll'
  /** Newer views only: where the employee of a request is looked for. */
  all_employees?: readonly Employee[]
}

const fullName = (person: { firstName?: string; lastName?: string } | undefined) =>
  person && [person.firstName, person.lastName].map((part) => part ?? '').join('_')

/** Names, uploads and deletes the files that the backend keeps for the records of one resource. */
export class FileService {
  constructor(
    private readonly entity = 'employees',
    private readonly rules: FileRules = {},
  ) {}

  calculateUrl(fileName: string, holder: FileHolder, docType: string, params: QueryParams = {}): string {
    const document = { holder_id: holder._id, type: docType, name: fileName }
    const company = this.rules.newer ? params.companies_id : (holder.companies_id ?? params.companies_id)
    return fileAddress(this.entity, document, { ...params, companies_id: company })
  }

  calculateFilename(
    fileName: string,
    holder: FileHolder,
    fileType: Pick<FileType, 'label'>,
    { date, extra, prefix }: Pick<NameParts, 'date' | 'extra' | 'prefix'> = {},
  ): string {
    const parts = { fileName, label: fileType.label, date, extra, prefix }
    return this.rules.newer
      ? newerFileName({ ...parts, owner: this.newerOwner(holder) })
      : classicFileName({ ...parts, owner: this.classicOwner() })
  }

  /** Sends a file that the user has picked. Like the other calls it gives the holder as it is now. */
  async upload<Holder extends FileHolder>(
    file: File,
    fileName: string,
    holder: Holder,
    docType: string,
    params?: QueryParams,
  ): Promise<Holder> {
    const headers = { 'content-type': file.type || 'application/octet-stream' }
    const { data } = await http.post<unknown>(this.calculateUrl(fileName, holder, docType, params), file, {
      headers,
    })
    return holderFrom(data, holder)
  }

  /** Sends a file that lies on the phone, such as a picture from the camera. */
  async uploadLocalFile<Holder extends FileHolder>(
    path: string,
    fileName: string,
    holder: Holder,
    docType: string,
    params?: QueryParams,
  ): Promise<Holder> {
    const address = this.calculateUrl(fileName, holder, docType, params)
    const { data } = await http.post<unknown>(address, await formWith(path, fileName))
    return holderFrom(data, holder)
  }

  /** One that is gone already, as after a removal whose answer got lost, needs no more. */
  async deleteFile<Holder extends FileHolder>(
    fileName: string,
    holder: Holder,
    docType: string,
  ): Promise<Holder> {
    try {
      const { data } = await http.delete<unknown>(this.calculateUrl(fileName, holder, docType))
      return await holderFrom(data, holder)
    } catch (failure) {
      if (callFailure(failure).status !== 404) throw failure
      const stored = snapshotOf((holder._original ?? holder) as Holder & { documents?: DocumentEntry[] })
      const documents = stored.documents?.filter(({ type, name }) => type !== docType || name !== fileName)
      return holderFrom({ ...stored, documents }, holder)
    }
  }

  /** The name of whoever uploads, also for somebody else's request. */
  private classicOwner(): string | undefined {
    if (this.entity === 'companies') return rootScope.company?.name
    return ['employees', 'requests'].includes(this.entity) ? fullName(rootScope.employee) : undefined
  }

  private newerOwner(holder: FileHolder): string | undefined {
    const { subentity, all_employees } = this.rules
    if (this.entity === 'employees') return fullName(holder)
    if (this.entity === 'human_tasks') return holder.name
    if (this.entity === 'companies') return subentity === 'payroll' ? undefined : holder.name
    if (this.entity !== 'requests' || subentity === 'payroll') return undefined
    return fullName(holder.employee ?? all_employees?.find(({ _id }) => _id === holder.employees_id))
  }
}

/** The backend answers with the record or with a list that holds it. */
const holderFrom = <Holder extends FileHolder>(answer: unknown, { _id }: Holder): Promise<Holder> =>
  receiveStored((Array.isArray(answer) ? answer[0] : answer) as Holder, { _id } as Holder)

/** As phones send files: in a form, under the name that the file gets. */
export async function formWith(path: string, fileName: string, type = 'image/jpeg'): Promise<FormData> {
  const form = new FormData()
  form.append('file', new File([await readFile(path)], fileName, { type }))
  return form
}
