import { expect, test } from 'vitest'
import { canForceCreation, isConflictReply } from './conflicts'

const conflict = (can_be_forced?: boolean) => ({ type: 'existing_absence', can_be_forced, events: [] })

test('a save can be forced unless one of the conflicts forbids it', () => {
  expect(canForceCreation([])).toBe(true)
  expect(canForceCreation([conflict(), conflict(true)])).toBe(true)
  expect(canForceCreation([conflict(true), conflict(false), conflict()])).toBe(false)
})

test.each([
  [{ type: 400, conflicts: [] }, true],
  [{ type: 400, msg: 'toasts.blocked_clocking' }, false],
  [{ type: 500, conflicts: [] }, false],
  ['<html>Bad gateway</html>', false],
  [undefined, false],
])('tells a refusal for conflicts from other failures: %j', (body, isOne) => {
  expect(isConflictReply(body)).toBe(isOne)
})
