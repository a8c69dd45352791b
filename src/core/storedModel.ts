import { type KindOrModel, kindOf } from '../models/kinds'
import { type KeyEnding, LocalStore } from './LocalStore'
import type { StoredKey } from './storedKeys'

/** Reads a record from `LocalStore`; null where there is none, or it cannot be read. */
export function storedModel<T>(key: StoredKey, as: KindOrModel<T>, ending?: KeyEnding): T | null {
  const stored = LocalStore.get(key, ending)
  try {
    return stored === null ? null : kindOf(as).read(stored)
  } catch {
    return null
  }
}
