/*
 * Tries the task list and its steps over HTTP, against a backend that listens for the whole file
 * with its clock standing still. The data is reset before each test. One cookie variable is shared
 * by the calls and says who is acting: signIn replaces it, and what follows runs as that person
 * until the next signIn. Each test therefore signs in first, and the tests must not run side by
 * side.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest'
import { listen, type ListeningBackend } from '../listen.ts'
import { companyId, employeeId } from '../sample/ids.ts'
import { samplePassword } from '../sample/samplePeople.ts'
import { moduleId, processId } from './sampleTasks.ts'

const ana = 'ana.ruiz@miravalle.example'
const luis = 'luis.ortega@miravalle.example'
const rosa = 'rosa.camino@miravalle.example'

interface Task {
  _id: string
  name: string
  status: string
  due_date?: string
  process_id: string
  process_name?: string
  permissions: Record<string, boolean>
  requests?: { related_requests_id: string[] }[]
}

let backend: ListeningBackend
/**
 * Not cleared between tests, unlike the backend's data.
 */
let cookie = ''
beforeAll(async () => {
  // A fixed moment, so that "today" in the filters means the same day as the due date expected
  // below.
  backend = await listen({ now: () => new Date('2026-03-11T11:00:00Z') })
})
afterAll(() => backend.stop())
beforeEach(() => backend.control.reset())

async function call<Body>(
  method: string,
  address: string,
  body?: unknown,
): Promise<{ status: number; body: Body }> {
  const response = await fetch(backend.address + address, {
    method,
    headers: { cookie, 'content-type': 'application/json' },
    body: JSON.stringify(body),
  })
  // Keeps the name and value of the last cookie set and cuts off its attributes; a response that
  // sets none leaves the session as it was.
  cookie = response.headers.getSetCookie().at(-1)?.split(';')[0] ?? cookie
  // The body is read as JSON whatever the status, so refusals have to come with a JSON body too.
  return { status: response.status, body: (await response.json()) as Body }
}
const signIn = (email: string) => call('POST', '/login', { email, password: samplePassword })
const list = async <Row = Task>(filter: object, more: object = {}) =>
  (await call<Row[]>('POST', '/api/human_tasks?list=true&get=true', { filter, ...more })).body

/**
 * False means keep: this map lets the unfinished statuses through and leaves out the finished
 * ones.
 */
const pending = { to_do: false, in_progress: false, done: true, canceled: true }
const inboxOf = (email: string) => ({
  type: 'task',
  companies_id: companyId('miravalle'),
  employees_id: employeeId('miravalle', email),
  inbox: true,
})

test('an inbox holds what one has to do, page after page, the latest first', async () => {
  await signIn(rosa)
  const all = await list(inboxOf(rosa), { show_process_name: true })
  // More than eight rows make sure that the second page of five is well filled.
  expect(all.length).toBeGreaterThan(8)
  expect(all.every(({ process_name }) => process_name)).toBe(true)
  const first = await list(inboxOf(rosa), { filter_opts: { limit: 5 } })
  // The fifth row ends the first page. The second holds ids strictly below it, so the two together
  // must equal the first ten rows of the full list, with no gap and no repeat.
  const second = await list({ ...inboxOf(rosa), _id: { $lt: first[4]._id } }, { filter_opts: { limit: 5 } })
  expect([...first, ...second].map(({ _id }) => _id)).toEqual(all.slice(0, 10).map(({ _id }) => _id))
  await signIn(ana)
  expect((await list(inboxOf(ana))).map(({ name }) => name)).toContain('Acompañar durante la primera semana')
  // The filter names Rosa but Ana is signed in, so what Ana has no access to must stay out.
  expect(await list(inboxOf(rosa))).not.toContainEqual(
    expect.objectContaining({ name: 'Entrevista de salida' }),
  )
})

test('filters leave out what their maps say, and dates count from today', async () => {
  await signIn(rosa)
  const open = await list({ ...inboxOf(rosa), statuses: pending })
  expect(new Set(open.map(({ status }) => status))).toEqual(new Set(['to_do', 'in_progress']))
  // True leaves a module out and false keeps it, which is why the Onboarding process must be
  // missing below.
  const modules = {
    [moduleId('miravalle', 'Onboarding')]: true,
    [moduleId('miravalle', 'Offboarding')]: false,
  }
  const others = await list({ ...inboxOf(rosa), portfolio_templates: modules })
  expect(others.length).toBeGreaterThan(0)
  expect(others.map(({ process_id }) => process_id)).not.toContain(processId('nadia.haddad'))
  const today = await list({ ...inboxOf(rosa), time_filter: { type: 'today' } })
  // Comparing sets also fails when nothing is found, because an empty set differs from one with a
  // date in it.
  expect(new Set(today.map(({ due_date }) => due_date))).toEqual(new Set(['2026-03-11T00:00:00.000Z']))
})

test('processes come with the number of their tasks, or are counted by module', async () => {
  await signIn(rosa)
  const filter = { type: 'process', statuses: pending }
  const counts = await list<{ _id: string; count: number }>(filter, { count_by_portfolio_template: true })
  const portfolio_template_id = moduleId('miravalle', 'Onboarding')
  const open = await list<{ _id: string; task_count: { total: number } }>(
    { ...filter, portfolio_template_id },
    { show_tasks_status: true },
  )
  // The count for a module must agree with the number of rows that the same filter lists.
  expect(counts).toContainEqual({ _id: portfolio_template_id, count: open.length })
  // Eight is the number of steps in the Onboarding plan.
  expect(open.find(({ _id }) => _id === processId('nadia.haddad'))?.task_count.total).toBe(8)
  expect(open.map(({ _id }) => _id)).not.toContain(processId('alba.molina'))
})

test('a step needs its right and a task that can take it; a start sends what the task asks for', async () => {
  await signIn(ana)
  const own = (await list({ ...inboxOf(ana), statuses: pending })).find(({ name }) =>
    name.startsWith('Acompañar'),
  )!
  const step = (id: string, action: string, _patch = {}) =>
    call<Task>('PUT', `/api/human_tasks/${id}?action=${action}`, { _id: id, _patch })
  // A refused step must leave the task as it was, or the close that follows would not succeed.
  expect((await step(own._id, 'cancel')).status).toBe(403)
  expect((await step(own._id, 'close')).body).toMatchObject({
    status: 'done',
    permissions: { reopen: false },
  })
  // The task is done by now, and done is not a status that close starts from, hence 409 and not
  // 403.
  expect((await step(own._id, 'close')).status).toBe(409)

  await signIn(luis)
  // Ana's own rights after closing exclude reopening, so somebody else has to do it.
  expect((await step(own._id, 'reopen')).body.status).toBe('to_do')
  await signIn(rosa)
  const [contract] = (await list({ process_id: processId('marc.roca') })).filter(({ name }) =>
    name.startsWith('Firmar'),
  )
  // The ids of the requests made by the start are read from the task and then looked up, which
  // shows that they were really stored.
  const { requests = [] } = (await step(contract._id, 'start')).body
  const ids = requests.flatMap(({ related_requests_id }) => related_requests_id)
  // Here the filter travels as JSON text, whereas the task lists above send it as an object.
  const body = { filter: JSON.stringify({ _id: { $in: ids } }), list: false }
  const sent = await call<{ type: string }[]>('POST', '/api/requests?get=true', body)
  expect(sent.body.map(({ type }) => type)).toEqual(['signature', 'signature'])
})

test('several tasks are finished at once', async () => {
  await signIn(rosa)
  const open = { ...inboxOf(rosa), statuses: pending }
  const ids = (await list(open)).slice(0, 2).map(({ _id }) => _id)
  // Several ids go as a bare array, and the action stands in the address. The test then looks at
  // the list, not at this answer: neither task may still be pending.
  await call('POST', '/api/human_tasks?multi_action=true&action=close', ids)
  expect((await list(open)).some(({ _id }) => ids.includes(_id))).toBe(false)
})
