import { ofLogin } from '../../core/ofLogin'

/** Texts that were begun but not sent, by the id of the other. They are gone with the login. */
export const chatDrafts = ofLogin(() => new Map<number, string>())
