import { deepEquals } from './deepEquals'
import { asReadError, isObject, type Kind, kindOf, type Of, printAs } from './kinds'
import { isSecret, MASK } from './secrets'
import { unrolled } from './unrolled'

export { flag, int, type Kind, list, local, long, map, maybe, member, type Of, or, real, text } from './kinds'

type Fields = Record<string, Of<any>>

type CamelCase<Key extends string> = Key extends `${infer Head}_${infer Tail}`
  ? `${Head}${Capitalize<CamelCase<Tail>>}`
  : Key

type ValueOf<O> = O extends Kind<infer T> ? T : O extends new () => infer T ? T : never

/** Written "user_id" on the wire, read as `userId` in the code. */
export type Values<F extends Fields> = { readonly [Key in keyof F & string as CamelCase<Key>]: ValueOf<F[Key]> }

interface Methods<F extends Fields> {
  toJson(): Record<string, unknown>
  equals(other: unknown): boolean
  with(changes: Partial<Values<F>>): this
  toString(): string
}

export interface ModelClass<F extends Fields> {
  new (): Values<F> & Methods<F>
  /** Every field at its default; one shared value. */
  readonly none: any
  fromJson<M>(this: new () => M, json: unknown): M
  of<M>(this: new () => M, values: Partial<Values<F>>): M
}

interface Field {
  key: string
  name: string
  none: unknown
  read(json: unknown): unknown
  kind: Kind<unknown>
}

/**
 * Declares a record once. The table of fields gives its reader, writer, equality, printed form and type:
 * `class UserTagModel extends Model('UserTagModel', { id: int, name: text }) {}`
 */
export function Model<F extends Fields>(name: string, declared: F): ModelClass<F> {
  const reader = `_${name}`
  const fields = Object.entries(declared).map(([key, of]): Field => {
    const kind = kindOf(of)
    const fieldName = key.replace(/_([a-z0-9])/g, (_, letter: string) => letter.toUpperCase())
    return { key, name: fieldName, none: kind.none, read: kind.isLocal ? () => kind.none : kind.read, kind }
  })

  class Record {
    [field: string]: unknown

    constructor(source: Source = DEFAULTS, from?: unknown) {
      source(this, from)
    }

    static get none() {
      const value = new this()
      Object.defineProperty(this, 'none', { value })
      return value
    }

    static fromJson(json: unknown) {
      if (!isObject(json)) throw asReadError(reader, null, json, new TypeError('expected an object'))
      return new this(read, json)
    }

    static of(values: object) {
      return new this(copy, values)
    }

    toJson() {
      const json: { [key: string]: unknown } = {}
      for (const field of fields) {
        if (field.kind.isLocal) continue
        const value = field.kind.write ? field.kind.write(this[field.name]) : this[field.name]
        if (value !== undefined) json[field.key] = value
      }
      return json
    }

    equals(other: unknown): boolean {
      if (other === this) return true
      if (!(other instanceof Record) || other.constructor !== this.constructor) return false
      return fields.every((field) => deepEquals(this[field.name], other[field.name]))
    }

    with(changes: object) {
      return new (this.constructor as typeof Record)(copy, { ...this, ...changes })
    }

    toString() {
      const shown = ({ key, name, kind }: Field) => (isSecret(key) ? MASK : printAs(kind, this[name]))
      return `${name}(${fields.map((field) => `${field.name}: ${shown(field)}`).join(', ')})`
    }
  }

  type Source = (record: Record, from: any) => void

  const DEFAULTS: Source = (record) => {
    for (const field of fields) record[field.name] = field.none
  }

  const copy: Source = (record, values: { [field: string]: unknown }) => {
    for (const field of fields) record[field.name] = values[field.name] === undefined ? field.none : values[field.name]
  }

  // Written out when the first record comes: a start reads few of the models.
  let readAll: ReturnType<typeof unrolled> | undefined

  const read: Source = (record, json: { [key: string]: unknown }) => {
    if (readAll === undefined) readAll = unrolled(fields)
    try {
      if (readAll) return readAll(record, json)
    } catch {
      // Field by field it shows which of them is wrong.
    }
    readChecked(record, json)
  }

  const readChecked: Source = (record, json: { [key: string]: unknown }) => {
    let at = 0
    try {
      for (; at < fields.length; at++) {
        const field = fields[at]!
        const value = json[field.key]
        record[field.name] = value === undefined || value === null ? field.none : field.read(value)
      }
    } catch (cause) {
      throw asReadError(reader, fields[at]!.key, json, cause)
    }
  }

  return Record as unknown as ModelClass<F>
}
