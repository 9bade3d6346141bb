import dayjs from 'dayjs'
import { calendarDay, storedDay } from '@/core/dates'
import { readDate } from '@/quadrant/time'
import { isOver } from './taskRights'
import type { HumanTask } from './taskTypes'

/** The languages in which the lists of tasks write their months. */
const monthLanguages = ['es', 'fr', 'it', 'en']

/** What is finished or cancelled can't be late any more. */
export const isOverdue = (task: Pick<HumanTask, 'due_date' | 'status'>, now = new Date()): boolean => {
  const due = readDate(task.due_date)
  return Boolean(!isOver(task) && due && now > (storedDay(due) ?? due))
}

/** Such as "05 mar". A bare day is stored as midnight in Greenwich and must not become the day before west of it. */
export function dueDateText({ due_date: due }: Pick<HumanTask, 'due_date'>, language: string): string {
  const day = calendarDay(due)
  if (!day) return ''
  const [code] = language.split('-')
  return dayjs(day)
    .locale(monthLanguages.includes(code) ? code : 'es')
    .format('DD MMM')
}

/** The earliest first; tasks without a date keep their order at the end. */
export const byDueDate = (one: Pick<HumanTask, 'due_date'>, other: Pick<HumanTask, 'due_date'>): number => {
  const [first, second] = [one, other].map(
    ({ due_date: due }) => readDate(due)?.getTime() ?? Number.MAX_SAFE_INTEGER,
  )
  return first - second
}
