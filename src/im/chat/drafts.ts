import { oncePerLogin } from '../../core/oncePerLogin'

/** Texts that were begun but not sent, by the id of the other. They are gone with the login. */
export const chatDrafts = oncePerLogin(() => new Map<number, string>())
