import { patch, type Delta } from 'jsondiffpatch'
import { effectScope } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { CallFailure } from '@/core/CallFailure'
import { CrudService } from '@/core/CrudService'
import { clone } from '@/core/dates'
import { updateBodyOf, type UpdateBody } from '@/core/resourceProtocol'
import { rootScope } from '@/core/rootScope'
import { updateEmployee } from '@/core/session'
import type { Employee } from '@/core/types'
import { OwnRecordForm, OwnRecordSave } from './ownRecord'

vi.mock('@/widgets/messages/toasts')
vi.mock('@/core/loadingOverlay')

const record = (values: Partial<Employee>): Employee => {
  const stored = { _id: 'e1', holders: [], ...values }
  return { ...stored, _original: structuredClone(stored) }
}
const open = () => effectScope().run(() => OwnRecordForm({ form: 'test', isNewer: false }))!

const detail = vi.spyOn(CrudService.prototype, 'detail')
const upsert = vi.spyOn(CrudService.prototype, 'upsert')
beforeEach(() => {
  detail.mockReset()
  upsert.mockReset()
})

test('the record in use changes by the answer only, and a lost answer is looked for before the next save', async () => {
  updateEmployee(record({ observations: 'Madrid' }))
  rootScope.employee!.profile_picture = 'blob:1'
  const form = open()
  expect(form.isChanged.value).toBe(false)
  form.copy.value.emergency_contact_name = 'Leo'
  detail.mockResolvedValue(record({ phone: '600' }))
  upsert.mockRejectedValueOnce(new CallFailure('unanswered'))
  expect(await form.save()).toBe(false)
  expect(rootScope.employee?.emergency_contact_name).toBeUndefined()

  // It had not been stored, and somebody else has changed the phone since the form was opened.
  upsert.mockImplementationOnce(async (sent) => sent)
  expect(await form.save()).toBe(true)
  expect(upsert.mock.lastCall![0]).toMatchObject({ emergency_contact_name: 'Leo', phone: '600' })
  expect(form.isChanged.value).toBe(false)
  expect(rootScope.employee?.phone).toBe('600')

  // The next one had been.
  form.copy.value.observations = 'Soria'
  upsert.mockRejectedValueOnce(new CallFailure('unanswered'))
  detail.mockResolvedValueOnce(record({})).mockResolvedValueOnce(record({ observations: 'Soria' }))
  expect(await form.save()).toBe(true)
  expect(upsert).toHaveBeenCalledTimes(3)
})

test('a change to a list hits what it is meant for, whoever changed the list meanwhile and however often it arrives', async () => {
  const [leo, mia, ada] = ['leo', 'mia', 'ada'].map((_id) => ({ _id }))
  updateEmployee(record({ holders: [leo, mia] }))
  const { save } = effectScope().run(() => OwnRecordSave({ isNewer: false }))!
  const stored = record({ holders: [ada, leo, mia] })
  detail.mockResolvedValue(stored)
  upsert.mockImplementationOnce(async (sent) => sent)
  await save((written) => (written.holders = written.holders!.filter(({ _id }) => _id !== 'leo')))

  const { _patch } = (await updateBodyOf(upsert.mock.lastCall![0])) as UpdateBody
  const arrived = clone(stored)
  patch(arrived, clone(_patch) as Delta)
  patch(arrived, clone(_patch) as Delta)
  expect(arrived.holders).toEqual([ada, mia])
})

test('who has no record stores nothing', async () => {
  updateEmployee(undefined)
  expect(await open().save()).toBe(false)
  expect(detail).not.toHaveBeenCalled()
  expect(upsert).not.toHaveBeenCalled()
})

test('an answer that comes after a change of company leaves the present record alone', async () => {
  updateEmployee(record({ phone: '1' }))
  const form = open()
  detail.mockResolvedValue(record({}))
  upsert.mockImplementationOnce(async (sent) => {
    updateEmployee({ ...record({ phone: '2' }), _id: 'e2' })
    return sent
  })
  await form.save()
  expect(rootScope.employee?._id).toBe('e2')
})
