import { LocalStore } from '../core/LocalStore'
import { retryOnceReachable } from '../core/reachability'
import { type RemoteFlag, remoteFlags } from '../core/remoteFlags'
import { find } from '../core/services'
import { EnvDataModel } from '../models/session'
import { fetchAppVersion } from './accountApi'
import { logout } from './signIn/sessionRoutines'

const names = Object.keys(remoteFlags) as RemoteFlag[]

/** Sets the remote flags: from the last start where all are known, else from the server. */
export async function checkAppVersion(): Promise<void> {
  const cached = names.map((name) => LocalStore.get(name))
  const refreshing = refreshRemoteFlags(LocalStore.get('need_force_update'))
  if (cached.includes(null)) return refreshing
  for (const [at, name] of names.entries()) remoteFlags[name].value = cached[at]!
}

async function refreshRemoteFlags(wasUpdateForced: boolean | null) {
  const answer = await fetchAppVersion()
  // The first page does not wait: whatever depends on a flag appears once it is known.
  if (!answer.isSuccess) return void retryOnceReachable(() => refreshRemoteFlags(wasUpdateForced))
  const version = answer.data ?? EnvDataModel.of({})
  const fresh: Record<RemoteFlag, boolean> = {
    need_force_update: version.forcedUpdate === 1,
    in_china_mainland: version.inChinaMainland,
    is_switch: version.isSwitch,
    show_sound_balloon: version.showSoundBalloon,
  }
  for (const name of names) {
    remoteFlags[name].value = fresh[name]
    LocalStore.put(name, fresh[name])
  }
  // Who is signed out is on the login page, which asks for the update by itself.
  if (wasUpdateForced === false && fresh.need_force_update && find('UserStore').isLoggedIn) logout()
}
