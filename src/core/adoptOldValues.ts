import { LocalStore } from './LocalStore'
import { ofAccount } from './ofAccount'

/** Once shared by all accounts of a device; now each has its own. */
const ADOPTED = [
  'did_first_chat',
  'did_first_pay',
  'did_show_relationship_tip',
  'show_bag_red_dot',
  'notification_tips_closed_at',
] as const

/** Gives what older versions have stored to the first account that signs in, unless it has newer values already. */
export function adoptOldValues(userId: number) {
  const own = ofAccount(userId)
  for (const key of ADOPTED) {
    const value = LocalStore.get(key)
    if (value === null) continue
    if (LocalStore.get(key, own) === null) LocalStore.put(key, value, own)
    LocalStore.delete(key)
  }
  LocalStore.delete('Fertilizer_auto_purchase') // nobody's diamonds are spent because somebody else wanted it
}
