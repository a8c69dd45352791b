/*
 * Keeps one crash client for the whole module and tells it who is signed in and which channel the
 * app came from. Until setCrashClient has run, configureCrashScope does nothing.
 */
import { distributionChannelName, isDomesticChannel } from '../core/device'
import { find } from '../core/services'
import type { CrashClient } from '../platform/crash'

let client: CrashClient | null = null

export function setCrashClient(crash: CrashClient) {
  client = crash
}

/** Adds to crash reports who is signed in. */
export function configureCrashScope(userId: string) {
  // A nickname that is not loaded yet is sent as an empty text.
  client?.configureScope({
    user: { id: userId, username: find('UserStore').mineInfo.peek()?.nickname ?? '' },
    tags: { channel: distributionChannelName(), is_domestic: String(isDomesticChannel()) },
  })
}
