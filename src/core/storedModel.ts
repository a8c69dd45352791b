import { kindOf, type Of } from '../models/kinds'
import { LocalStore } from './LocalStore'
import type { StoredKey } from './storedKeys'

/** A record that this device has kept; null where there is none, or none that can be read. */
export function storedModel<T>(key: StoredKey, as: Of<T>): T | null {
  const stored = LocalStore.get(key)
  try {
    return stored === null ? null : kindOf(as).read(stored)
  } catch {
    return null
  }
}
