import { nextTick, onScopeDispose } from 'vue'
import { phoneEvents } from '@/platform/phoneEvents'

/**
 * For what offers to try again: asks by itself once the connection returns. The screen may do so, too, and comes first:
 * what it has taken away by then says nothing.
 */
export const onConnectionReturn = (ask: () => void): void =>
  onScopeDispose(phoneEvents.on('online', () => void nextTick(ask)))
