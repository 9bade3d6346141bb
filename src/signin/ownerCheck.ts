import { persistentStorage } from '@/core/persistentStorage'

/** Whether the phone has to know its owner before the app opens. It has to for whoever has never said otherwise. */
export const isOwnerChecked = (): boolean => persistentStorage.get('touchIdEnabled') !== false
