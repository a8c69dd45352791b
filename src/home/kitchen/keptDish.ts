import { LocalStore } from '../../core/LocalStore'
import { ofAccount } from '../../core/ofAccount'
import { storedModel } from '../../core/storedModel'
import { EmojiKitchenDish } from '../../models/kitchen'

// The server tells of a dish once. Until it is matched or given up it lies on this device: it was paid for.

export const keptDish = (): EmojiKitchenDish | null => storedModel('kept_dish', EmojiKitchenDish, ofAccount())

export const keepDish = (dish: EmojiKitchenDish) => LocalStore.put('kept_dish', dish.toJson(), ofAccount())

export const forgetDish = () => LocalStore.delete('kept_dish', ofAccount())
