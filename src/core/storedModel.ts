import { type FieldTypeOrModel, fieldTypeOf } from '../models/fieldTypes'
import { type KeyEnding, LocalStore } from './LocalStore'
import type { StoredKey } from './storedKeys'

/** Reads a record from `LocalStore`; null where there is none, or it cannot be read. */
export function storedModel<T>(key: StoredKey, as: FieldTypeOrModel<T>, ending?: KeyEnding): T | null {
  const stored = LocalStore.get(key, ending)
  try {
    return stored === null ? null : fieldTypeOf(as).read(stored)
  } catch {
    return null
  }
}
