import type { KeyValueBox } from '../platform/KeyValueBox'
import { logError } from './log'
import { isOfType, type StoredKey, type StoredValue, storedKeys } from './storedKeys'

/** The app's small lasting values. Trouble with the disk is logged and never reaches the caller. */
export const LocalStore = {
  put<K extends StoredKey>(key: K, value: StoredValue<K>, ending?: KeyEnding): void {
    guarded((opened) => opened.put(boxKey(key, ending), value))
  },

  get<K extends StoredKey>(key: K, ending?: KeyEnding): StoredValue<K> | null {
    const value = guarded((opened) => opened.get(boxKey(key, ending)))
    return isOfType[storedKeys[key]](value) ? (value as StoredValue<K>) : null
  },

  delete(key: StoredKey, ending?: KeyEnding): void {
    guarded((opened) => opened.delete(boxKey(key, ending)))
  },

  /** Runs when another tab of this device has changed the value. */
  watch(key: StoredKey, run: () => void, ending?: KeyEnding): void {
    guarded((opened) => opened.watch(boxKey(key, ending), run))
  },
}

const localStoreLogTag = 'store'

let box: KeyValueBox | null = null

/** Where `LocalStore` keeps its values; null closes it. */
export function setStorage(opened: KeyValueBox | null) {
  box = opened
}

/** All stored values with their full keys, for the developer page. Features go through `LocalStore`. */
export const rawStorage = () => box!

export interface KeyEnding {
  /** Added to the key: a day, or an account (`ofAccount()`). */
  suffix?: string
  /** Only gives the key another ending: all accounts of this device still share one value. */
  bindAccount?: boolean
}

// These endings stand in keys on people's phones: another one would lose the values.
const boxKey = (key: string, { suffix = '', bindAccount = false }: KeyEnding = {}) =>
  key + suffix + (bindAccount ? '_bind_account' : 'null')

function guarded<T>(work: (opened: KeyValueBox) => T): T | null {
  try {
    if (!box) throw new Error('the store is not open')
    return work(box)
  } catch (error) {
    logError(String(error), localStoreLogTag)
    return null
  }
}
