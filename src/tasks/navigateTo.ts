import { go, screenState, type StateParams } from '@/core/navigation'

/** From one screen of the tasks to another, by its name in both layouts. */
export const navigateTo = (page: string, params?: StateParams): Promise<void> => go(screenState(page), params)
