import { find } from './services'

/** `LocalStore.get(key, ofAccount())`: each account has a value of its own on this device. */
export const ofAccount = (userId = find('UserStore').userId) => ({ suffix: `_${userId}` })
