import { type KindOrModel, kindOf } from '../models/kinds'
import { LocalStore } from './LocalStore'
import type { StoredKey } from './storedKeys'

/** Reads a record from `LocalStore`; null where there is none, or it cannot be read. */
export function storedModel<T>(
  key: StoredKey,
  as: KindOrModel<T>,
  ending?: Parameters<typeof LocalStore.get>[1],
): T | null {
  const stored = LocalStore.get(key, ending)
  try {
    return stored === null ? null : kindOf(as).read(stored)
  } catch {
    return null
  }
}
