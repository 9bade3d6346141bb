import { expect, test, vi } from 'vitest'

const ask = vi.hoisted(() => vi.fn())
vi.mock('@/platform/dialogs', () => ({ showConfirm: ask }))
const { confirm } = await import('./nativeDialog')

const texts = { title: 'Borrar', body: '¿Seguro?', ok_button: 'Sí', cancel_button: 'No' }

test.each([
  [1, true],
  [2, false],
  [0, false],
])('button %s agrees: %s', async (button, agrees) => {
  ask.mockResolvedValue(button)
  const answer = confirm(texts).then(
    () => true,
    () => false,
  )
  expect(await answer).toBe(agrees)
})

test('what cannot be undone is set off', async () => {
  ask.mockResolvedValue(1)
  await confirm({ ...texts, addDestructiveButtonWithLabel: 'Sí' })
  expect(ask).toHaveBeenLastCalledWith({
    title: 'Borrar',
    message: '¿Seguro?',
    buttons: [{ text: 'Sí', destructive: true }, 'No'],
  })
})
