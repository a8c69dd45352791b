import { deepEquals } from './deepEquals'
import { isSecret, MASK } from './secrets'

/** The type of a model's field: its default, and how it is read, written and printed. */
export interface FieldType<T> {
  /** The value when the key is missing. */
  none: T
  read(json: unknown): T
  /** Gives the JSON; `undefined` leaves the key out. Without `write` the value is written as it is. */
  write?(value: T): unknown
  print?(value: T): string
  /** Not part of the JSON. */
  isLocal?: boolean
}

/** A field's type, or a model's class: `list(UserTagModel)`. */
export type FieldTypeOrModel<T> = FieldType<T> | (new () => T)

export const isObject = (json: unknown): json is Record<string, unknown> =>
  typeof json === 'object' && json !== null && !Array.isArray(json)

const expected = (what: string, json: unknown): never => {
  throw new TypeError(`expected ${what}, got ${json === null ? 'null' : Array.isArray(json) ? 'a list' : typeof json}`)
}

export const int: FieldType<number> = {
  none: 0,
  read(json) {
    if (Number.isSafeInteger(json)) return json as number
    if (typeof json === 'bigint') return Number(json)
    if (typeof json !== 'number') return expected('a number', json)
    if (!Number.isFinite(json)) return expected('a finite number', json)
    return Math.trunc(json) + 0 // "+ 0" turns -0 into 0
  },
}

/** Ids that a double cannot hold. */
export const long: FieldType<bigint> = {
  none: 0n,
  read: (json) => (typeof json === 'bigint' ? json : BigInt(int.read(json))),
}

export const real: FieldType<number> = {
  none: 0,
  read: (json) => (typeof json === 'number' ? json : expected('a number', json)),
  print: (value) => (Number.isInteger(value) ? value.toFixed(1) : String(value)),
}

export const text: FieldType<string> = {
  none: '',
  read: (json) => (typeof json === 'string' ? json : expected('a text', json)),
}

export const flag: FieldType<boolean> = {
  none: false,
  read: (json) => (typeof json === 'boolean' ? json : expected('true or false', json)),
}

const EMPTY_MAP: Readonly<Record<string, unknown>> = Object.freeze({})

/** A JSON object of any content. */
export const map: FieldType<Readonly<Record<string, unknown>>> = {
  none: EMPTY_MAP,
  read: (json) => (isObject(json) ? json : expected('an object', json)),
}

let onBrokenRow: ((trouble: unknown) => void) | null = null

/**
 * Inside `read`, rows that cannot be read are left out of their lists, also of nested ones, and given to `onBroken`,
 * and so is what is read `ifReadable`. Otherwise one broken row fails the whole answer.
 */
export function readSkippingBroken<T>(read: () => T, onBroken: (trouble: unknown) => void): T {
  onBrokenRow = onBroken
  try {
    return read()
  } finally {
    onBrokenRow = null
  }
}

const EMPTY_LIST: readonly never[] = Object.freeze([])

export function list<T>(of: FieldTypeOrModel<T>): FieldType<readonly T[]> {
  const item = fieldTypeOf(of)
  return {
    none: EMPTY_LIST,
    read(json) {
      if (!Array.isArray(json)) return expected('a list', json)
      const items: T[] = []
      for (const row of json) {
        try {
          items.push(item.read(row))
        } catch (trouble) {
          if (!onBrokenRow) throw trouble
          onBrokenRow(trouble)
        }
      }
      return items
    },
    write: item.write && ((items) => items.map((value) => item.write!(value))),
    print: (items) => `[${items.map((value) => printAs(item, value)).join(', ')}]`,
  }
}

/** A value that may be null; then the key is not written. */
export function maybe<T>(of: FieldTypeOrModel<T>): FieldType<T | null> {
  const type = fieldTypeOf(of)
  return {
    // Not `...type`: that would create the default record of each model at every start.
    none: null,
    read: type.read,
    write: (value) => (value === null ? undefined : type.write ? type.write(value) : value),
    print: (value) => (value === null ? 'null' : printAs(type, value)),
  }
}

/** Counts as missing where it cannot be read: for an answer that must not fail, since the person has paid. */
export function ifReadable<T>(of: FieldTypeOrModel<T>): FieldType<T> {
  const type = fieldTypeOf(of)
  const read = (json: unknown): T => {
    try {
      return type.read(json)
    } catch (trouble) {
      if (!onBrokenRow) throw trouble
      onBrokenRow(trouble)
      return type.none
    }
  }
  return { ...type, read }
}

/** The same type with another default. */
export const withDefault = <T>(of: FieldTypeOrModel<T>, none: T): FieldType<T> => ({ ...fieldTypeOf(of), none })

/** A field that is not part of the JSON. */
export const local = <T>(of: FieldTypeOrModel<T>): FieldType<T> => ({ ...fieldTypeOf(of), isLocal: true })

/** One of several values. The table has each one's form in the JSON. */
export const enumValue = <T>(table: readonly (readonly [member: T, json: unknown])[], none: T): FieldType<T> => ({
  none,
  read: (json) => decodeEnumValue(table, json) ?? none,
  write: (value) => table.find(([name]) => name === value)?.[1],
})

function decodeEnumValue<T>(table: readonly (readonly [member: T, json: unknown])[], json: unknown): T | null {
  if (json === null || json === undefined) return null
  const found = table.find((entry) => deepEquals(entry[1], json))
  if (found) return found[0]
  throw new TypeError(`\`${json}\` is not one of the supported values: ${table.map((entry) => entry[1]).join(', ')}`)
}

interface ReadableClass<T> {
  new (): T
  readonly none: T
  fromJson(json: unknown): T
}

export function fieldTypeOf<T>(of: FieldTypeOrModel<T>): FieldType<T> {
  if (typeof of !== 'function') return of
  const Class = of as ReadableClass<T>
  return {
    get none() {
      return Class.none
    },
    read: (json) => (isObject(json) ? Class.fromJson(json) : expected('an object', json)),
    write: (value) => (value as { toJson(): unknown }).toJson(),
  }
}

/** Whether a value is of this type. */
export function fits(of: FieldTypeOrModel<unknown>, json: unknown): boolean {
  try {
    fieldTypeOf(of).read(json)
    return true
  } catch {
    return false
  }
}

export function printAs<T>(type: FieldType<T>, value: T): string {
  return type.print ? type.print(value) : print(value)
}

export function print(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(print).join(', ')}]`
  if (isObject(value) && Object.getPrototypeOf(value) === Object.prototype) {
    return `{${Object.entries(value)
      .map(([key, part]) => `${key}: ${isSecret(key) && part ? MASK : print(part)}`)
      .join(', ')}}`
  }
  return String(value)
}

/** The same JSON with every secret in it masked. */
export function masked(json: unknown): unknown {
  if (Array.isArray(json)) return json.map(masked)
  if (!isObject(json)) return json
  return Object.fromEntries(
    Object.entries(json).map(([key, part]) => [key, isSecret(key) && part ? MASK : masked(part)]),
  )
}
