import { LocalStore } from '../../core/LocalStore'
import { ofAccount } from '../../core/ofAccount'
import { storedModel } from '../../core/storedModel'
import { EmojiKitchenDish } from '../../models/kitchen'
import type { KeptRequest } from '../../net/KeptRequest'

// The server tells of a dish once. Until it is matched or given up it lies on this device: it was paid for.

export const keptDish = (): EmojiKitchenDish | null => storedModel('kept_dish', EmojiKitchenDish, ofAccount())

export const keepDish = (dish: EmojiKitchenDish) => LocalStore.put('kept_dish', dish.toJson(), ofAccount())

export const forgetDish = () => LocalStore.delete('kept_dish', ofAccount())

const emojiOf = (key: unknown) =>
  String.fromCodePoint(
    ...String(key)
      .split('-')
      .map((code) => Number.parseInt(code.slice(1), 16)),
  )

/** Call with each change that was done late, and what the server has answered: the app may have been closed since. */
export function keepLateDish({ what, account, data }: KeptRequest, result: unknown) {
  if (what !== '做表情') return
  const dish = { left: emojiOf(data?.left), right: emojiOf(data?.right), result }
  LocalStore.put('kept_dish', dish, ofAccount(account))
}
