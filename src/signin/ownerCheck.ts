import { persistentStorage } from '@/core/persistentStorage'

/** Whether the phone has to know its owner before the app opens. It does only for whoever has asked for that. */
export const isOwnerChecked = (): boolean => persistentStorage.get('touchIdEnabled') === true
