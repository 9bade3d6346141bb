import { effectScope } from 'vue'
import { expect, test, vi } from 'vitest'
import { CallFailure } from '@/core/CallFailure'
import { CrudService } from '@/core/CrudService'
import { rootScope } from '@/core/rootScope'
import { updateEmployee } from '@/core/session'
import type { Employee } from '@/core/types'
import { OwnRecordForm } from './ownRecord'

vi.mock('@/widgets/messages/toasts')
vi.mock('@/core/loadingOverlay')

const record = (values: Partial<Employee>): Employee => {
  const stored = { _id: 'e1', holders: [], ...values }
  return { ...stored, _original: structuredClone(stored) }
}
const open = () => effectScope().run(() => OwnRecordForm({ form: 'test', isNewer: false }))!

test('the record in use changes by the answer only, and a lost answer is looked for before the next save', async () => {
  updateEmployee(record({ observations: 'Madrid' }))
  const upsert = vi
    .spyOn(CrudService.prototype, 'upsert')
    .mockRejectedValueOnce(new CallFailure('unanswered'))
  rootScope.employee!.profile_picture = 'blob:1'
  const form = open()
  expect(form.isChanged.value).toBe(false)
  form.copy.value.holders!.push({ _id: 'h1' })
  expect(await form.save()).toBe(false)
  expect(rootScope.employee?.holders).toEqual([])
  expect(form.copy.value.holders).toHaveLength(1)

  // It had not been stored, and somebody else has changed the phone since.
  const detail = vi.spyOn(CrudService.prototype, 'detail').mockResolvedValueOnce(record({ phone: '600' }))
  upsert.mockImplementationOnce(async (sent) => sent)
  expect(await form.save()).toBe(true)
  expect(upsert.mock.lastCall![0]).toMatchObject({ holders: [{ _id: 'h1' }], phone: '600' })
  expect(form.isChanged.value).toBe(false)
  expect(rootScope.employee?.phone).toBe('600')

  // The next one had been.
  form.copy.value.observations = 'Soria'
  upsert.mockRejectedValueOnce(new CallFailure('unanswered'))
  detail.mockResolvedValueOnce(record({ holders: [{ _id: 'h1' }], observations: 'Soria' }))
  expect(await form.save()).toBe(true)
  expect(upsert).toHaveBeenCalledTimes(3)
})

test('an answer that comes after a change of company leaves the present record alone', async () => {
  updateEmployee(record({ phone: '1' }))
  const form = open()
  vi.spyOn(CrudService.prototype, 'upsert').mockImplementationOnce(async (sent) => {
    updateEmployee({ ...record({ phone: '2' }), _id: 'e2' })
    return sent
  })
  await form.save()
  expect(rootScope.employee?._id).toBe('e2')
})
