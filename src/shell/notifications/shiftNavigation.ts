/*
 * Opens a list of steps strictly in turn, after paramsOf has turned each step's flags and the
 * notification's value into route parameters.
 */
import { go, type StateParams } from '@/core/navigation'
import type { PushPayload } from '@/core/persistentStorage'
import type { NavigationStep } from './NotificationNavigatorService'

const isGiven = (value: unknown) => value !== null && value !== undefined

function paramsOf(step: NavigationStep, value: NonNullable<PushPayload['value']>): StateParams {
  const { year, month, day, team, request_id, showModalDetail } = step
  // The first kind that matches wins: a step with both portfolio_template_id and id gets no id
  // parameter.
  if (step.portfolio_template_id) {
    const { portfolio_template_id, _id } = value
    return { portfolio_template_id, ...(step.process_id && { process_id: _id }) }
  }
  if (step.pdf) return { filename: value.name }
  if (step.id) return { id: value._id, ...(step.type && { type: value.type }) }
  // A month of 0 counts as given, but a year of 0 gives no parameters at all.
  if (!year || !isGiven(month) || !isGiven(day)) return {}
  // These three go along together or not at all; if team is null, only the date is passed.
  const isWhole = [team, request_id, showModalDetail].every(isGiven)
  return { year, month, day, ...(isWhole && { team, request_id, showModalDetail }) }
}

const nextTurn = () => new Promise<void>((resolve) => setTimeout(resolve))

/** Opens one screen after the other. Where one cannot be entered, the user stays on the last that could. */
export async function shiftNavigation(
  steps: readonly NavigationStep[],
  value: PushPayload['value'] = {},
): Promise<void> {
  for (const step of steps) {
    console.log('navigating to ', step.url)
    try {
      await go(step.url, paramsOf(step, value))
    } catch (failure) {
      console.error(`The way to "${step.url}" ended`, failure)
      return
    }
    await nextTurn()
  }
}
