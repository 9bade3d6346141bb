import { afterEach, beforeEach, expect, test } from 'vitest'
import { useNavigator, type StateParams } from '@/core/navigation'
import type { PushPayload } from '@/core/persistentStorage'
import { rootScope } from '@/core/rootScope'
import type { Employee } from '@/core/types'
import { NotificationNavigatorService } from './NotificationNavigatorService'
import { shiftNavigation } from './shiftNavigation'

const walked: [string, StateParams][] = []
let unreadable = ''

beforeEach(() => {
  walked.length = 0
  unreadable = ''
  rootScope.employee = { _id: 'me' } as Employee
  useNavigator({
    go: async (state, params = {}) => {
      if (state === unreadable) throw new Error('could not be read')
      walked.push([state.replace('tabsController.', ''), params])
    },
    goBack: async () => {},
    hasWayBack: () => false,
    hasScreen: () => true,
    screenAt: () => undefined,
    dropScreens: () => {},
    currentState: () => undefined,
    params: () => ({}),
  })
})

async function walk(entity: string, value: PushPayload['value']) {
  await shiftNavigation(NotificationNavigatorService[entity]!({ entity, value }), value)
  return walked
}

test.each<[string, PushPayload['value'], [string, StateParams][]]>([
  [
    'request',
    { _id: '1', type: 'absence' },
    [
      ['inbox', {}],
      ['absence', { id: '1' }],
    ],
  ],
  [
    'request',
    { _id: '1', type: 'expense', subtype: 'mileage' },
    [
      ['inbox', {}],
      ['mileage', { id: '1' }],
    ],
  ],
  [
    'request',
    { _id: '1', type: 'form', subtype: 'survey' },
    [
      ['inbox', {}],
      ['form', { id: '1' }],
    ],
  ],
  [
    'request',
    { _id: '1', type: 'overtime', subtype: 'to_personal_matter' },
    [
      ['inbox', {}],
      ['overtime', { id: '1' }],
    ],
  ],
  [
    'request',
    { _id: '1', type: 'suggestion' },
    [
      ['inbox', {}],
      ['basic_request', { id: '1', type: 'suggestion' }],
    ],
  ],
  [
    'payroll',
    { name: 'may.pdf' },
    [
      ['profile', {}],
      ['payroll', { filename: 'may.pdf' }],
    ],
  ],
  [
    'shifts',
    {},
    [
      ['profile', {}],
      ['profileShifts', {}],
    ],
  ],
  // On the phone's clock this is the fifth already.
  [
    'teammate',
    { date: '2026-03-04T23:30:00.000Z' },
    [
      ['company', {}],
      ['calendar', { year: 2026, month: 2, day: 5 }],
    ],
  ],
  [
    'clocking',
    { _id: '1', employees_id: 'somebody', startDate: '2026-01-02T08:00:00.000Z' },
    [['clocking', { year: 2026, month: 0, day: 2, team: true, request_id: '1', showModalDetail: true }]],
  ],
  ['clocking', { _id: '1', employees_id: 'me' }, [['clocking', {}]]],
  [
    'human_tasks',
    { _id: '1', type: 'process', portfolio_template_id: '2' },
    [
      ['task_menu', {}],
      ['process_list', { portfolio_template_id: '2' }],
      ['process_detail', { portfolio_template_id: '2', process_id: '1' }],
    ],
  ],
  [
    'human_tasks',
    { _id: '1', type: 'task' },
    [
      ['task_menu', {}],
      ['task_inbox', {}],
      ['task_detail', { id: '1' }],
    ],
  ],
])('a notification about %s %j leads through its screens', async (entity, value, screens) => {
  expect(await walk(entity, value)).toEqual(screens)
})

test('where a screen cannot be entered, the user stays on the last that could', async () => {
  unreadable = 'tabsController.task_inbox'
  expect(await walk('human_tasks', { _id: '1', type: 'task' })).toEqual([['task_menu', {}]])
})

const zone = process.env.TZ
afterEach(() => void (process.env.TZ = zone))

test('the day on which a colleague is away is the same west of Greenwich', async () => {
  process.env.TZ = 'America/Bogota'
  const [, calendar] = await walk('teammate', { date: '2026-03-05T00:00:00.000Z' })
  expect(calendar).toEqual(['calendar', { year: 2026, month: 2, day: 5 }])
})
