import { go, goBack, stateParams, type StateParams } from './navigation'

/** Navigation as the newer views ask for it. */
export const routerBridge = {
  go: (state: string, params?: StateParams): Promise<void> => go(state, params),
  /** Counts views as a browser's history does: -2 leads back by two. */
  goBack: (count = -1): void => void goBack(-count),
  params: (name: string): unknown => stateParams()[name],
}
