import { isObject } from '../../models/fieldTypes'
import { readJson, writeJson } from '../../models/json'
import type { Stored } from '../../platform/KeyValueBox'

/** A stored value as text, to be shown, searched and edited. */
export function storageValueText(value: Stored | undefined): string {
  if (Array.isArray(value)) return value.map(storageValueText).join(', ')
  return isObject(value) ? writeJson(value) : String(value ?? null)
}

/** The kind of a stored value, as its label names it. */
export function storageTypeName(value: Stored): string {
  if (value === null) return 'null'
  if (Array.isArray(value)) return 'List'
  if (typeof value === 'number') return Number.isInteger(value) ? 'int' : 'double'
  return { string: 'String', boolean: 'bool', bigint: 'int', object: 'Map' }[typeof value as string] ?? typeof value
}

/** Reads typed text as the kind of value that it looks like. */
export function parseStorageValue(text: string): Stored {
  const typed = text.trim()
  if (typed === '' || typed === 'null') return null
  if (typed === 'true' || typed === 'false') return typed === 'true'
  if (/^[+-]?\d+$/.test(typed)) {
    const whole = Number(typed)
    return Number.isSafeInteger(whole) ? whole : BigInt(typed.replace('+', ''))
  }
  return /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i.test(typed) ? Number(typed) : typed
}

/** Reads an edited value: JSON of an object stays an object, anything else is read by `parseStorageValue`. */
export function parseEditedValue(text: string, before: Stored | undefined): Stored {
  if (isObject(before)) {
    try {
      const edited = readJson(text)
      if (isObject(edited)) return edited
    } catch {
      // It is a text now.
    }
  }
  return parseStorageValue(text)
}
