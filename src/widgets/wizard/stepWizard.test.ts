/*
 * Drives a wizard built by createWizard through its public methods and checks which step is shown,
 * what is marked on the steps and what the events receive. A move between steps waits on promises
 * for its checks, so the tests await setImmediate, which lets the pending promise callbacks run,
 * before they read the title.
 */
import { setImmediate } from 'node:timers/promises'
import { expect, test, vi } from 'vitest'
import { createWizard, type MobileStep } from './stepWizard'

type Settings = Partial<MobileStep>

/** A wizard with the steps "0", "1", "2"… */
function wizardOf(...settings: Settings[]) {
  const finish = vi.fn()
  const selected = vi.fn()
  const wizard = createWizard('test', { finish, selected })
  // The wizard keeps these same objects, so a test can read completed and current from them
  // afterwards.
  const steps = settings.map((own, index) => ({
    wzTitle: String(index),
    disabled: '',
    completed: false,
    current: false,
    ...own,
  }))
  // The first step that is not left out gets shown during this loop, at once and without its
  // checks.
  for (const step of steps) wizard.addMobileStep(step)
  const title = () => wizard.currentMobileStepTitle()
  return { wizard, steps, finish, selected, title }
}

test('steps left out have no number and are passed over', async () => {
  const canenter = vi.fn(() => true)
  const leftOut = { disabled: 'true' }
  const { wizard, steps, title, selected } = wizardOf(leftOut, { canenter }, {}, leftOut, {})
  // Position 1 counts among "1", "2" and "4", so it means "2".
  wizard.goTo(1)
  await setImmediate()
  expect(title()).toBe('2')
  expect(canenter).not.toHaveBeenCalled()
  expect(selected).toHaveBeenCalledWith(steps[1], 0, true)
  expect([wizard.currentMobileStepNumber(), wizard.totalStepCount()]).toEqual([2, 3])

  wizard.next()
  expect(title()).toBe('2') // never inside the call that asks
  await setImmediate()
  expect(title()).toBe('4')
})

test('the last step finishes and stays', async () => {
  const { wizard, finish, title } = wizardOf({}, {})
  wizard.next()
  await setImmediate()
  // On the last step next() calls finish and moves nowhere.
  wizard.next()
  await setImmediate()
  expect(finish).toHaveBeenCalledOnce()
  expect(title()).toBe('1')
})

test.each<[string, Settings, Settings, boolean]>([
  ['may not be left', { canexit: false }, {}, false],
  ['may not be entered', {}, { canenter: () => 1 }, false],
  ['is let through later', { canexit: () => Promise.resolve('yes') }, {}, true],
  ['has a check that fails', {}, { canenter: () => Promise.reject(new Error('offline')) }, false],
])('a step that %s', async (_, first, second, moves) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { wizard, steps, title } = wizardOf(first, second, {})
  wizard.next()
  await setImmediate()
  expect(title()).toBe(moves ? '1' : '0')
  // next() sets these marks before the checks answer, so they stand even when the move is refused.
  expect([steps[0].completed, steps[1].current]).toEqual([true, true])
})

test('a tap leads back without the exit check, never forward, and nowhere from the last step', async () => {
  const { wizard, steps, title } = wizardOf({}, { canexit: ({ isDone }) => isDone }, {})
  const tap = async (index: number) => {
    wizard.tap(steps[index])
    await setImmediate()
    return title()
  }
  wizard.next()
  await setImmediate()
  expect(await tap(2)).toBe('1')
  // isDone is still unset, so the exit check would refuse if it were asked.
  expect(await tap(0)).toBe('0')

  wizard.context.isDone = true
  wizard.goTo('1')
  await setImmediate()
  wizard.next()
  await setImmediate()
  expect(await tap(0)).toBe('2')
})

test('going back and starting again', async () => {
  const { wizard, steps, title } = wizardOf({}, { wzTitle: 'same' }, { wzTitle: 'same' }, {})
  expect(wizard.previous).toThrow("Can't go back. It's already in step 0")
  wizard.goTo('same')
  await setImmediate()
  // Of two equal titles the last wins: index 2, number 3.
  expect(wizard.currentMobileStepNumber()).toBe(3)

  wizard.goToStep(3)
  await setImmediate()
  expect(steps.map(({ completed }) => completed)).toEqual([true, true, true, false])
  wizard.goToStep(9)
  wizard.goToStep(0)
  await setImmediate()
  expect(title()).toBe('3')

  wizard.reset()
  await setImmediate()
  expect(title()).toBe('0')
  expect(steps.some(({ completed }) => completed)).toBe(false)
})

test('a step that is left out while it is shown leads on to the first', async () => {
  const { wizard, steps, title } = wizardOf({}, {}, {})
  wizard.goTo(1)
  await setImmediate()
  Object.assign(steps[1], { disabled: 'true' })
  // The shown step is no longer found among the enabled ones: -1 + 1 gives 0.
  expect(wizard.currentMobileStepNumber()).toBe(0)
  wizard.previous()
  await setImmediate()
  expect(title()).toBe('0')
})
