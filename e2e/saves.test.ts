import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { ForcedAnswer } from '../backend/control/forcedAnswers.ts'
import { idOf } from '../backend/ids.ts'
import { employeeId } from '../backend/sample/ids.ts'
import { taskRecords } from '../backend/tasks/sampleTasks.ts'
import { openRow, showTeam, signIn, useApp } from './app.ts'
import { decideElsewhere } from './phone.ts'

const app = useApp()

/** A family of forms that save something. A new one joins by a row in `forms`. */
interface SavingForm {
  email: string
  /** From the first screen to the form, with what makes it complete. Also after signing in again. */
  open(page: Page): Promise<void>
  /** A field with what is typed into it, and must never be lost. */
  typed: { field(page: Page): Locator; text: string }
  send(page: Page): Locator
  /** Where the field and the button are not on the same page: from the one to the other, and back. */
  toSend?(page: Page): Promise<void>
  toField?(page: Page): Promise<void>
  /** Where the saves go, and by which method. */
  address: string
  method: 'POST' | 'PUT'
  /** A conversation stays open for the next message. */
  isComment?: boolean
  /** Other records than requests know none. */
  hasNoConflicts?: true
}

const inModal = (page: Page) => page.locator('ion-modal').last()

async function startRequest(page: Page, kind: string): Promise<void> {
  await page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()
  await page.getByRole('button', { name: 'Crear trámite' }).first().click()
  await page.locator('ion-modal').getByText(kind, { exact: true }).click()
}

/** A new request with a field for notes. */
const newRequest = (
  email: string,
  kind: string,
  field: string,
  complete?: (page: Page) => unknown,
): SavingForm => ({
  email,
  async open(page) {
    await startRequest(page, kind)
    await complete?.(page)
  },
  typed: { field: (page) => inModal(page).getByLabel(field).first(), text: 'Lo que he escrito' },
  send: (page) => inModal(page).getByRole('button', { name: 'Enviar', exact: true }),
  address: '/api/requests',
  method: 'POST',
})

const classicUser = 'ana.ruiz@miravalle.example'
const newerUser = 'ivan.duarte@miravalle-logistica.example'

/** What is said about a task of human resources. */
const { human_tasks: tasks } = taskRecords(new Date())
const task = tasks.find(({ name }) => name === 'Entrevista de salida')!
const taskComment: SavingForm = {
  email: 'rosa.camino@miravalle.example',
  async open(page) {
    await page.getByRole('navigation').getByRole('button', { name: 'Tareas' }).click()
    await page.getByRole('button', { name: 'Bandeja de tareas' }).click()
    await page.getByText(String(task.name)).first().click()
    await page.getByRole('button', { name: /comentario/ }).click()
  },
  typed: { field: (page) => inModal(page).getByPlaceholder('Mensaje'), text: 'Lo que he escrito' },
  send: (page) => inModal(page).getByRole('button', { name: 'Enviar', exact: true }),
  address: `/api/human_tasks/${task._id}`,
  method: 'PUT',
  isComment: true,
  hasNoConflicts: true,
}

const openInbox = (page: Page) =>
  page.getByRole('navigation').getByRole('button', { name: 'Trámites' }).click()

const requestComment: SavingForm = {
  ...taskComment,
  email: classicUser,
  async open(page) {
    await openInbox(page)
    await openRow(page, 'Viaje a Asturias')
    await page.getByRole('button', { name: 'Comentarios' }).click()
  },
  address: `/api/requests/${idOf('request:0')}`,
  hasNoConflicts: undefined,
}

/** What employees tell about themselves in their profile. */
const ownData = (
  email: string,
  entry: string,
  button: string,
  typed: [label: string, text: string],
  complete?: (page: Page) => unknown,
): SavingForm => ({
  email,
  async open(page) {
    await page.getByRole('navigation').getByRole('button', { name: 'Mi perfil' }).click()
    await page.getByText(entry, { exact: true }).click()
    await page.getByRole('button', { name: button }).click()
    await complete?.(page)
  },
  typed: { field: (page) => inModal(page).getByLabel(typed[0], { exact: true }), text: typed[1] },
  send: (page) => inModal(page).getByRole('button', { name: 'Guardar' }),
  address: `/api/employees/${employeeId('miravalle', email)}`,
  method: 'PUT',
  hasNoConflicts: true,
})

async function tellAboutRelative(page: Page): Promise<void> {
  await inModal(page).getByLabel('Nombre (*)').fill('Julia')
  await inModal(page).getByLabel('Fecha de nacimiento').fill('2025-06-01')
  await inModal(page).getByLabel('Parentesco').selectOption('children')
}

const forms: Record<string, SavingForm> = {
  'a classic form': newRequest(classicUser, 'Kilometraje', 'Descripción', (page) =>
    inModal(page).getByLabel('Kilometraje').first().fill('42'),
  ),
  'a newer form': newRequest(newerUser, 'Teletrabajo', 'Notas'),
  'a comment on a task': taskComment,
  'a comment on a request': requestComment,
  'own contact data': ownData(classicUser, 'Otros datos personales', 'Datos de contacto', [
    'Teléfono',
    '600111222',
  ]),
  'a new relative': ownData(
    'hugo.santos@miravalle.example',
    'Mi familia',
    'Añadir',
    ['Primer apellido (*)', 'Lo que he escrito'],
    tellAboutRelative,
  ),
}

/** Somebody who does not clock reports his hours. */
const reporter = 'gonzalo.arrieta@miravalle.example'
forms['a report of hours'] = newRequest(reporter, 'Imputación de horas', 'Notas')
forms['another bank account'] = {
  ...newRequest(reporter, 'Cambio de cuenta bancaria', 'Nueva cuenta corriente'),
  typed: {
    field: (page) => inModal(page).getByLabel('Nueva cuenta corriente'),
    text: 'ES9121000418450200051332',
  },
  send: (page) => inModal(page).getByRole('button', { name: 'Cambiar cuenta' }),
}

/** A shift that is given back, from the kind of swap to its summary. */
forms['a shift swap'] = newRequest(newerUser, 'Cambio de turno', 'Notas', async (page) => {
  const step = inModal(page).locator('section:not([hidden])')
  const kind = step.getByText('Liberar un turno')
  const notes = step.getByLabel('Notas')
  await kind.or(notes).waitFor()
  // After the session's end the choices are there again.
  if (await notes.isVisible()) return
  await kind.click()
  await inModal(page).getByRole('button', { name: 'La próxima semana' }).click()
  await inModal(page)
    .getByText(/^lunes/)
    .click()
  await inModal(page).locator('details[open] details summary').first().click()
  await inModal(page).getByRole('button', { name: 'Iván Duarte' }).click()
})

const surveyId = idOf('form request:ana.ruiz:Encuesta de clima laboral')

/** One question, and a page from which the answers are sent. */
forms['a survey'] = {
  email: classicUser,
  async open(page) {
    await page.locator('.week').first().waitFor({ state: 'attached' })
    await page.evaluate((hash) => location.assign(hash), `#/tabs/inbox/form/${surveyId}`)
    await page.getByRole('button', { name: 'Responder cuestionario' }).click()
    // Where one had come to is remembered with the answers.
    const back = inModal(page).getByRole('button', { name: 'Atrás' })
    await inModal(page).getByText('1/1').or(back).waitFor()
    if (await back.isVisible()) await back.click()
  },
  typed: { field: (page) => inModal(page).getByLabel('Un lema'), text: 'Lo que he escrito' },
  toSend: (page) => inModal(page).getByRole('button', { name: 'Siguiente' }).click(),
  toField: (page) => inModal(page).getByRole('button', { name: 'Atrás' }).click(),
  send: (page) => inModal(page).getByRole('button', { name: 'Enviar respuestas' }),
  address: '/api/forms',
  method: 'POST',
  hasNoConflicts: true,
}

const conflict = {
  type: 400,
  conflicts: [{ type: 'vacation', request_id: 'x', date: new Date().toISOString() }],
}

const shortForm = { _id: 'x', form: [{ key: 'q', type: 'input', name: 'Un lema', options: {} }] }

/** What the backend does to a save that it does not store. */
const faults: Record<string, ForcedAnswer> = {
  refusal: { status: 400, body: { err: 'refused' } },
  conflict: { status: 400, body: conflict },
  'server in trouble': { status: 500, delay: 1000 },
  'empty answer': { status: 200 },
  'page of a Wi-Fi sign-in': { status: 200, body: '<html>Sign in</html>' },
}

/** The next save reaches the backend, and the phone never hears of it. */
async function loseAnswer(
  page: Page,
  { address, method }: Pick<SavingForm, 'address' | 'method'>,
): Promise<void> {
  let isLost = false
  await page.route(`**${address}*`, async (route) => {
    const { method: own, url } = { method: route.request().method(), url: route.request().url() }
    if (isLost || own !== method || url.includes('get=true')) return route.continue()
    isLost = true
    await route.fetch()
    await route.abort()
  })
}

test.each(Object.entries(forms))(
  '%s tells what became of each save, keeps what is typed, and stores once',
  async (_, form) => {
    app.backend.answer('/api/form_templates/*', { status: 200, times: 'always', body: shortForm })
    const page = await app.open()
    await signIn(page, form.email)
    await form.open(page)
    const field = form.typed.field(page)
    await field.fill(form.typed.text)
    await form.toSend?.(page)
    const expectTyped = async () => {
      await form.toField?.(page)
      expect(await field.inputValue()).toBe(form.typed.text)
      await form.toSend?.(page)
    }
    const stored = () =>
      app.backend
        .received(form.address)
        .filter(({ method, query }) => method === form.method && query.get !== 'true')

    const hasConflicts = (name: string) => name === 'conflict' && !form.hasNoConflicts
    for (const [name, fault] of Object.entries(faults)) {
      const before = stored().length
      app.backend.answer(form.address, { method: form.method, ...fault })
      await form.send(page).click()
      // Whoever could close a conversation now would lose what he has written.
      if (form.isComment && fault.delay)
        await expect.poll(() => inModal(page).getByRole('button', { name: 'Cerrar' }).isDisabled()).toBe(true)
      const told = page.locator(hasConflicts(name) ? 'ion-modal >> text=/conflicto/i' : 'ion-toast').first()
      await told.waitFor()
      if (hasConflicts(name))
        await inModal(page)
          .getByRole('button', { name: /Cerrar|Cancelar/ })
          .first()
          .click()
      else await told.evaluate((toast) => toast.remove())
      await expectTyped()
      expect(stored().length, name).toBe(before + 1)
    }

    await page.context().setOffline(true)
    await form.send(page).click()
    await page.locator('ion-toast').first().waitFor()
    await expectTyped()
    await page.context().setOffline(false)

    // The session ends: what was typed is there again after signing in.
    app.backend.endSessions()
    await form.send(page).click()
    await page.waitForFunction(() => !document.querySelector('ion-modal'))
    await signIn(page, form.email)
    await form.open(page)
    await form.toSend?.(page)
    await expectTyped()

    // The answer to the save that is stored gets lost, and two quick taps send it.
    app.backend.forgetReceived()
    await loseAnswer(page, form)
    await form.send(page).dblclick()
    if (form.isComment) await expect.poll(() => field.inputValue()).toBe('')
    else await form.send(page).waitFor({ state: 'detached' })
    expect(stored()).toHaveLength(1)
  },
)

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last().click()
const agree = (page: Page, name: string) =>
  page.locator('ion-alert').getByRole('button', { name, exact: true }).click()

/** A step by which somebody decides, and what the screen says once it is taken. */
interface Decision {
  email: string
  open(page: Page): Promise<void>
  decide(page: Page): Promise<void>
  outcome: string | RegExp
  address?: string
}

const decisions: Record<string, Decision> = {
  'a classic request': {
    email: classicUser,
    async open(page) {
      await openInbox(page)
      await openRow(page, 'Imputación de horas')
    },
    async decide(page) {
      await press(page, 'Cancelar')
      await agree(page, 'Sí')
    },
    outcome: 'Cancelado',
  },
  'a newer request': {
    email: newerUser,
    async open(page) {
      await startRequest(page, 'Teletrabajo')
      await press(page, 'Enviar')
      await page.waitForFunction(() => !document.querySelector('ion-modal'))
      await openRow(page, 'Teletrabajo')
    },
    decide: (page) => press(page, 'Cancelar'),
    outcome: 'Cancelado',
  },
  'an exchange of shifts': {
    email: newerUser,
    async open(page) {
      await openInbox(page)
      await openRow(page, 'Tengo médico por la mañana')
    },
    decide: (page) => press(page, 'Aceptar'),
    outcome: 'Pendiente de aprobación del responsable',
  },
  'a task': {
    email: taskComment.email,
    async open(page) {
      await page.getByRole('navigation').getByRole('button', { name: 'Tareas' }).click()
      await page.getByRole('button', { name: 'Bandeja de tareas' }).click()
      await page.getByText(String(task.name)).first().click()
    },
    async decide(page) {
      await press(page, 'Cancelar tarea')
      await agree(page, 'Cancelar tarea')
    },
    outcome: 'Cancelada',
    address: '/api/human_tasks/',
  },
}

test.each(Object.entries(decisions))(
  'a decision on %s whose answer gets lost shows as taken',
  async (_, { email, open, decide, outcome, address = '/api/requests/' }) => {
    const page = await app.open()
    await signIn(page, email)
    await open(page)
    await loseAnswer(page, { address, method: 'PUT' })
    await decide(page)
    const sent = () => app.backend.received().filter(({ method }) => method === 'PUT').length
    await expect.poll(sent).toBe(1)
    await page.locator('.ion-page:not(.ion-page-hidden)').getByText(outcome).last().waitFor()
    expect(await page.locator('ion-toast').getByText(/error/).count()).toBe(0)
    expect(sent()).toBe(1)
  },
)

test('a decision that comes too late is told so, and the screen shows how things stand', async () => {
  const page = await app.open()
  await signIn(page, 'cristina.bosch@miravalle-logistica.example')
  await openInbox(page)
  await showTeam(page)
  await openRow(page, /Rubén/)
  const approve = page.getByRole('button', { name: 'Aprobar' })
  await approve.waitFor()

  await decideElsewhere(app.address, newerUser, 'cancel', page.url().split('/').at(-1)!)
  await approve.click()
  await page.locator('ion-toast').getByText('Algo ha cambiado mientras tanto').waitFor()
  await page.getByText('Cancelado').waitFor()
  expect(await approve.count()).toBe(0)
})

test('a task that somebody else has moved on meanwhile is told so, and shows how it stands', async () => {
  const { email, open, decide, outcome } = decisions['a task']
  const [page, other] = [await app.open(), await app.open()]
  for (const phone of [page, other]) {
    await signIn(phone, email)
    await open(phone)
  }
  await press(page, 'Iniciar tarea')
  await decide(other)
  await other.locator('.ion-page:not(.ion-page-hidden)').getByText(outcome).last().waitFor()
  await agree(page, 'Iniciar tarea')
  await page.locator('ion-toast').getByText('Algo ha cambiado mientras tanto').waitFor()
  await page.getByRole('button', { name: 'Reabrir tarea' }).waitFor()
})
