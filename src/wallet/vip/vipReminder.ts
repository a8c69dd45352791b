import { LocalStore } from '../../core/LocalStore'
import { find } from '../../core/services'
import { untilTrue } from '../../core/untilTrue'
import { serverNow } from '../../platform/serverClock'
import { showVipBuySheet } from './showVipBuySheet'

/** Reminds of a membership that ends soon or has ended, unless it renews itself. */
export const vipReminder = {
  id: 'vip_remind',

  async prepare() {
    const { session, mineInfo } = find('UserStore')
    await session?.selfInfo.done
    const { isConnected } = find('ImManager')
    await untilTrue(isConnected, TIME_COMES_MS)
    // Nobody knows yet what time it is: the next start reminds.
    if (!isConnected.peek()) return null
    const vip = mineInfo.peek()?.vip
    const notice = vip && !vip.isContSub && vip.expireTimestamp ? computeVipNotice(vip.expireTimestamp) : null
    return notice && (() => remind(notice))
  },
}

const DAY_MS = 24 * 3600_000
/** With its connection the message service tells the time: by then a phone that is days ahead knows it. */
const TIME_COMES_MS = 3000

// Each group in order of time: showing one reminder also marks those before it as shown.
const BEFORE = ['vip_expire_first_shown', 'vip_expire_second_shown'] as const
const AFTER = ['vip_expired_first_shown', 'vip_expired_second_shown', 'vip_expired_third_shown'] as const

interface Notice {
  scene: string
  /** The reminders that count as shown with this one. */
  keys: readonly ((typeof BEFORE)[number] | (typeof AFTER)[number])[]
}

/** Which reminder is due for a membership that ends, or ended, at this time; each comes once. */
export function computeVipNotice(end: number, now = serverNow()): Notice | null {
  if (LocalStore.get('last_vip_expire_timestamp') !== end) {
    LocalStore.put('last_vip_expire_timestamp', end)
    for (const key of [...BEFORE, ...AFTER]) LocalStore.put(key, false)
  }
  const days = Math.floor(Math.abs(end - now) / DAY_MS)
  if (now < end) {
    const at = [3, 1].findIndex((most, stage) => days <= most && !LocalStore.get(BEFORE[stage]!))
    return at < 0 ? null : { scene: '会员临期', keys: BEFORE.slice(0, at + 1) }
  }
  const at = [1, 3, 7].findLastIndex((least, stage) => days >= least && !LocalStore.get(AFTER[stage]!))
  return at < 0 ? null : { scene: '会员到期', keys: AFTER.slice(0, at + 1) }
}

async function remind({ scene, keys }: Notice) {
  await showVipBuySheet(scene)
  for (const key of keys) LocalStore.put(key, true)
}
