/*
 * Measures how much work the page does after an answer and after a tap on "next" in a very long
 * questionnaire. A generated form with rules on each question is put in place of the backend's
 * form templates, and a sample request is opened to show it. Answering and going on then
 * alternate, so the runs move through the form, and the fastest of each is held against the goal.
 */
import { resolve } from 'node:path'
import { chromium } from 'playwright-core'
import { build } from 'vite'
import { idOf } from '../backend/ids.ts'
import { listen } from '../backend/listen.ts'
import type { FormElement } from '../src/forms/formTypes.ts'
import { reportGoal } from './goal.ts'
import { openClockings, workOf } from './slowPhone.ts'

const questions = 200
/** Milliseconds from a tap to the next question. */
const allowed = 100
/** Whatever else the machine does only adds time, so the fastest run is the true one. */
const runs = 8

const choices = ['Sí', 'No', 'A veces'].map((label) => ({ label, value: label }))

/** Each question has rules, and every tenth leads past the next one. */
const form = Array.from({ length: questions }, (_, index): FormElement => {
  // Question 10 shows the pattern: answering "No" leads to q15, and because 10 is a multiple of
  // ten, a second rule leads to q12 in any case.
  const key = `q${index}`
  // Asks about the question's own answer. The rule uses it twice under "and", which adds work
  // without changing the outcome.
  const test = { operator: 'single', conditions: [{ field: key, comparison: 'eq', value: 'No' }] }
  return {
    key,
    type: 'radio',
    name: `Pregunta ${index}`,
    options: { options: choices },
    logic: [
      { operator: 'and', conditions: [test, test], to: `q${index + 5}` },
      ...(index % 10 ? [] : [{ operator: 'always', to: `q${index + 2}` }]),
    ],
  }
})

export default async function measureForms(): Promise<void> {
  const appFolder = resolve('node_modules/.cache/bench/forms-app')
  await build({ mode: 'test', logLevel: 'error', build: { outDir: appFolder, emptyOutDir: true } })
  const backend = await listen({ appFolder })
  // Stands in for whichever template is asked for, so the request opened below shows the generated
  // form and not its own.
  backend.control.answer('/api/form_templates/*', { status: 200, times: 'always', body: { _id: 'x', form } })
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium' })
  const page = await openClockings(browser, backend.address, 'ana.ruiz@miravalle.example')
  // The id is derived from this text, so person and form name must be spelled as in the sample
  // data.
  const request = idOf('form request:ana.ruiz:Encuesta de clima laboral')
  await page.evaluate((id) => location.assign(`#/tabs/inbox/form/${id}`), request)
  await page.getByRole('button', { name: 'Responder cuestionario' }).click()
  await page.locator('ion-modal ion-radio').first().waitFor()
  await page.waitForTimeout(1000)

  const tap = (selector: string) =>
    workOf(page, async () => {
      // The click is made inside the page, which keeps the browser driver's own checks and pointer
      // moves out of the measured work.
      await page.evaluate(
        (tapped) => document.querySelector<HTMLElement>(`ion-modal ${tapped}`)!.click(),
        selector,
      )
      // Part of the measured stretch, so that rendering set off by the tap is still counted.
      await page.waitForTimeout(300)
    })
  const answering: number[] = []
  const goingOn: number[] = []
  for (let run = 0; run < runs; run++) {
    answering.push((await tap('ion-radio')).total)
    // Follows the answer in each run and brings up the next question, so the next answer falls on
    // a fresh one.
    goingOn.push((await tap('section ion-button')).total)
  }
  await browser.close()
  await backend.stop()

  const what = `with ${questions} questions, a page's work after`
  // Here the total work after a tap is judged, not its longest frame.
  reportGoal(console.log, `${what} an answer, ms`, Math.min(...answering), allowed)
  reportGoal(console.log, `${what} a tap on "next", ms`, Math.min(...goingOn), allowed)
}
