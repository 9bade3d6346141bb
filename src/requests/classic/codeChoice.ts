import { shallowReactive } from 'vue'
import { getCompany } from '@/core/companies'
import type { PolicyOption, Project, Request } from '@/core/types'
import { openCodePicker, type PickerCode, type PickerEntry } from '@/widgets/fields/codePickers'

type Chosen = { [Code in PickerCode]?: PickerEntry<Code> }

interface Surroundings {
  request(): Request | undefined
  saveRequest(): unknown
  onlyCurrentEmployeeProjects(project: Project): boolean
}

function write(request: Request, path: string, value: unknown): void {
  const fields = path.split('.')
  const last = fields.pop()!
  let holder = request as unknown as Record<string, unknown>
  for (const field of fields) holder = (holder[field] ??= {}) as Record<string, unknown>
  holder[last] = value
}

/** Choosing from the company's code lists into a field of the request. */
export function codeChoice({ request, saveRequest, onlyCurrentEmployeeProjects }: Surroundings) {
  const chosen = shallowReactive<Chosen>({})

  /**
   * Writes the entry's `key` into the field at `path` ("data.project"), or the whole entry without one. A stored request
   * is saved at once. `current` is the entry that the field holds, where the caller knows it.
   */
  async function pickCodeWithModal<Code extends PickerCode>(
    code: Code,
    path: string,
    key?: keyof PickerEntry<Code> & string,
    current?: PickerEntry<Code>,
  ): Promise<void> {
    const company = getCompany(request()?.companies_id)
    const options = {
      company,
      selected: current ?? chosen[code],
      onlyCurrentEmployeeProjects,
      overtimeTypes: company?.parametrization.overtimes as PolicyOption[] | undefined,
      onSelect(entry: PickerEntry<Code>) {
        const record = request()
        if (!record) return
        Object.assign(chosen, { [code]: entry })
        write(record, path, key ? entry[key] : entry)
        if (record._id) void saveRequest()
      },
    }
    await openCodePicker(code, options as unknown as Parameters<typeof openCodePicker<Code>>[1])
  }

  return { chosen, pickCodeWithModal }
}
