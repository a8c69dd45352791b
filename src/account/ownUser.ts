/*
 * Moves the signed-in user's records between the server, the UserStore and this device. The
 * refresh functions hand the server's answers to the store with `take`. While the effect of
 * `storeOwnUser` runs, it copies what the store holds to LocalStore, where `restoreOwnUser` finds
 * it at the next start. Several loads are tied to the session that was open when they began, and
 * do nothing without one.
 */
import { birthDateOf } from '../core/birthDateOf'
import { calculateAge } from '../core/calculateAge'
import { distributionChannelName } from '../core/device'
import { LocalStore } from '../core/LocalStore'
import { logDebug } from '../core/log'
import { effect } from '../core/reactive'
import { isFlagOn } from '../core/remoteFlags'
import { find, findOrNull } from '../core/services'
import { storedModel } from '../core/storedModel'
import {
  attributionDistinctId,
  setAnalyticsSuperProperties,
  setAnalyticsUserProperties,
  trackedTime,
} from '../core/tracking'
import { MineConfigModel, MineInfoModel } from '../models/session'
import { type UserInfoModel, UserTagModel } from '../models/user'
import { AppRequest } from '../net/AppRequest'
import { loadWithRetries } from '../net/loadWithRetries'
import { permissions } from '../platform/permissions'
import { type DetailOptions, fetchMineConfig, fetchMyConfig, fetchSelfInfo, fetchUserDetail } from './accountApi'
import { applyTeenMode } from './teenager/teenMode'

const currentSession = () => find('UserStore').session

/** Loads the own record: after a login, and after a change of the profile. */
export async function refreshSelfInfo(): Promise<void> {
  const session = currentSession()
  if (!session) return
  const answer = await loadWithRetries(session, 'selfInfo', () => fetchSelfInfo())
  // Without an answer the store keeps what it has, and `selfInfo` is not marked complete.
  if (!answer) return
  find('UserStore').mineInfo.take(answer)
  logDebug(`refresh UserInfo: ${answer.data}`, 'UserInfo')
  // Not awaited: the permission checks must not hold up those who wait for `selfInfo`.
  void updateAnalyticsUserProperties()
  session.selfInfo.complete()
}

/** Fills the own record from this device, so that it shows at once and without a network. */
export function restoreOwnUser() {
  const user = find('UserStore')
  const info = storedModel('mine_info', MineInfoModel)
  // The stored record may belong to another account used on this device. Then neither it nor the
  // stored config is shown, so the store must know its user id before this runs.
  if (info?.userId !== user.userId) return
  user.mineInfo.showMeanwhile(info)
  user.mineConfig.showMeanwhile(storedModel('mine_config', MineConfigModel))
}

/** Keeps the own record on this device for the next start, until the returned function is called. */
export const storeOwnUser = () =>
  effect(() => {
    // All three signals are read on each run, so a change of any one runs the effect again. An
    // empty one is skipped, which leaves its stored copy as it was.
    const { mineInfo, mineConfig, myConfig } = find('UserStore')
    if (mineInfo.value) LocalStore.put('mine_info', mineInfo.value.toJson())
    if (mineConfig.value) LocalStore.put('mine_config', mineConfig.value.toJson())
    if (myConfig.value) LocalStore.put('is_voice_assessed', myConfig.value.isCompletedSoundIdentify)
  })

export async function refreshMineConfig(): Promise<void> {
  const session = currentSession()
  const answer = session && (await loadWithRetries(session, 'mineConfig', fetchMineConfig))
  if (answer) find('UserStore').mineConfig.take(answer)
}

export async function refreshMyConfig(): Promise<void> {
  if (!currentSession()) return
  const { myConfig } = find('UserStore')
  const answer = await fetchMyConfig()
  myConfig.take(answer)
  // Read back from the store after `take`. Teen mode is applied only after a successful answer, so
  // a failed request does not apply it again from an older config.
  const known = myConfig.peek()
  if (answer.isSuccess && known) applyTeenMode(known.teenMode)
}

export async function loadUserTags(): Promise<void> {
  const session = currentSession()
  if (!session) return
  const answer = await loadWithRetries(session, 'userTags', () =>
    AppRequest.getList('/api/v1/config/user_tags', { as: UserTagModel, whenAbsent: null }),
  )
  // The session may have closed during the wait; its tags must then not reach the store.
  if (session.isClosed) return
  if (answer) find('UserStore').userTags.take(answer)
  // Completed after a failure too, with false, unlike `selfInfo` above.
  session.userTags.complete(answer !== null)
}

/** Anyone's record from the server, or as it was last seen if that fails. */
export async function fetchUserInfo(userId: number, options?: DetailOptions): Promise<UserInfoModel | null> {
  if (!currentSession()) return null
  // The answer itself is not used: the result is read from the store's entry for this person,
  // which may still hold an earlier record.
  await fetchUserDetail(userId, options)
  return find('UserStore').person(userId).peek()
}

export function saveToken() {
  const token = find('UserStore').token.peek()
  if (token) LocalStore.put('user_token', token.toJson())
  else LocalStore.delete('user_token')
}

async function updateAnalyticsUserProperties() {
  // A check that fails counts as denied and gives 0, so that one failure does not reject the
  // `Promise.all` below and lose the other properties.
  const isGranted = async (type: 'location' | 'notification' | 'microphone') =>
    (await permissions.status(type).catch(() => 'denied')) === 'granted' ? 1 : 0
  const [location, notification, microphone] = await Promise.all([
    isGranted('location'),
    isGranted('notification'),
    isGranted('microphone'),
  ])
  // Read after the wait, so that the properties describe the record as it is now.
  const me = find('UserStore').mineInfo.peek()
  if (!me) return
  const born = birthDateOf(me.birthday)
  const known = {
    gender: me.gender === 1 ? '男' : '女',
    age: calculateAge(me.birthday) ?? 0,
    public_id: Number.parseInt(me.publicId, 10) || 0,
  }
  setAnalyticsSuperProperties({
    ...known,
    user_level: me.level ?? 0,
    is_high_quality: isFlagOn('is_switch'),
    device_id: attributionDistinctId,
    is_vpn: findOrNull('NetworkManager')?.currentType === 'vpn',
  })
  setAnalyticsUserProperties({
    ...known,
    name: me.nickname,
    birth_day: born && trackedTime(born.getTime()),
    location_op: location,
    notice_op: notification,
    voice_op: microphone,
    follows: me.followingCount,
    followeds: me.fansCount,
    friends: me.friendCount,
    login_channel: distributionChannelName(),
  })
}
