import { birthDateOf } from '../core/birthDateOf'
import { calculateAge } from '../core/calculateAge'
import { distributionChannelName } from '../core/device'
import { LocalStore } from '../core/LocalStore'
import { logDebug } from '../core/log'
import { effect } from '../core/reactive'
import { isFlagOn } from '../core/remoteFlags'
import { find, findOrNull } from '../core/services'
import { storedModel } from '../core/storedModel'
import { attributionDistinctId, setAnalyticsSuperProperties, setAnalyticsUserProperties } from '../core/tracking'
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
  const info = await loadWithRetries(session, 'selfInfo', () => fetchSelfInfo())
  if (!info) return
  find('UserStore').mineInfo.value = info
  logDebug(`refresh UserInfo: ${info}`, 'UserInfo')
  void updateAnalyticsUserProperties()
  session.selfInfo.complete()
}

/** Fills the own record from this device, so that it shows at once and without a network. */
export function restoreOwnUser() {
  const user = find('UserStore')
  const info = storedModel('mine_info', MineInfoModel)
  if (info?.userId !== user.userId) return
  user.mineInfo.value = info
  user.mineConfig.value = storedModel('mine_config', MineConfigModel)
}

/** Keeps the own record on this device for the next start, until the returned function is called. */
export const storeOwnUser = () =>
  effect(() => {
    const { mineInfo, mineConfig, myConfig } = find('UserStore')
    if (mineInfo.value) LocalStore.put('mine_info', mineInfo.value.toJson())
    if (mineConfig.value) LocalStore.put('mine_config', mineConfig.value.toJson())
    if (myConfig.value) LocalStore.put('is_voice_assessed', myConfig.value.isCompletedSoundIdentify)
  })

export async function refreshMineConfig(): Promise<void> {
  const session = currentSession()
  const config = session && (await loadWithRetries(session, 'mineConfig', fetchMineConfig))
  if (config) find('UserStore').mineConfig.value = config
}

export async function refreshMyConfig(): Promise<void> {
  const session = currentSession()
  if (!session) return
  const isFresh = session.startJob('myConfig')
  const { myConfig } = find('UserStore')
  const before = myConfig.peek()
  const answer = await fetchMyConfig()
  if (!answer.data || !isFresh()) return
  if (myConfig.peek() !== before) return refreshMyConfig() // changed meanwhile: the answer may be older
  myConfig.value = answer.data
  applyTeenMode(answer.data.teenMode)
}

export async function loadUserTags(): Promise<void> {
  const session = currentSession()
  if (!session) return
  const tags = await loadWithRetries(session, 'userTags', () =>
    AppRequest.getList('/api/v1/config/user_tags', { as: UserTagModel }),
  )
  if (session.isClosed) return
  if (tags) find('UserStore').userTags.value = tags
  session.userTags.complete(tags !== null)
}

/** Anyone's record: the cached one at once through `onCached`, then the fresh one. */
export async function fetchUserInfo(
  userId: number,
  { onCached, ...options }: DetailOptions & { onCached?: (user: UserInfoModel) => void } = {},
): Promise<UserInfoModel | null> {
  const session = currentSession()
  if (!session) return null
  const store = find('UserStore')
  const cached = store.cachedUserInfo(userId)
  if (cached) onCached?.(cached)
  const answer = await fetchUserDetail(userId, options)
  if (session.isClosed) return null
  if (!answer.data) return store.cachedUserInfo(userId)
  store.cache(answer.data)
  return answer.data
}

export function saveToken() {
  const token = find('UserStore').token.peek()
  if (token) LocalStore.put('user_token', token.toJson())
  else LocalStore.delete('user_token')
}

async function updateAnalyticsUserProperties() {
  const isGranted = async (type: 'location' | 'notification' | 'microphone') =>
    (await permissions.status(type).catch(() => 'denied')) === 'granted'
  const [location, notification, microphone] = await Promise.all([
    isGranted('location'),
    isGranted('notification'),
    isGranted('microphone'),
  ])
  const me = find('UserStore').mineInfo.peek()
  if (!me) return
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
    birth_day: birthDateOf(me.birthday)?.toISOString() ?? null,
    location_op: location,
    notice_op: notification,
    voice_op: microphone,
    follows: me.followingCount,
    followeds: me.fansCount,
    friends: me.friendCount,
    login_channel: distributionChannelName(),
  })
}
