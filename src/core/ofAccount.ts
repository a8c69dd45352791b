import { find } from './services'

/** For what is each account's own on this device: whoever signs in next does not find it. */
export const ofAccount = () => ({ about: `_${find('UserStore').userId}` })
