import { deepEquals } from './deepEquals'
import { type FieldType, type FieldTypeOrModel, fieldTypeOf, fits, isObject, printAs } from './fieldTypes'
import { ModelReadError } from './ModelReadError'
import { isSecret, MASK } from './secrets'

// `Model` declares the records that travel as JSON. These are the types of their fields.
export {
  enumValue,
  type FieldType,
  flag,
  ifReadable,
  int,
  list,
  local,
  long,
  map,
  maybe,
  real,
  text,
  withDefault,
} from './fieldTypes'

export type Fields = Record<string, FieldTypeOrModel<any>>

/** A declared field: "user_id" in the JSON, `userId` in the record. */
interface ModelField {
  key: string
  name: string
  type: FieldType<unknown>
}

type CamelCase<Key extends string> = Key extends `${infer Head}_${infer Tail}`
  ? `${Head}${Capitalize<CamelCase<Tail>>}`
  : Key

type ValueOf<O> = O extends FieldType<infer T> ? T : O extends new () => infer T ? T : never

/** "user_id" in the JSON is `userId` in the code. */
export type Values<F extends Fields> = { readonly [Key in keyof F & string as CamelCase<Key>]: ValueOf<F[Key]> }

/** Every field, by name: one that keeps its default is `undefined`. */
type Told<V> = { readonly [Name in keyof V]: V[Name] | undefined }

interface Methods<F extends Fields> {
  toJson(): Record<string, unknown>
  equals(other: unknown): boolean
  with(changes: Partial<Values<F>>): this
  toString(): string
}

interface ModelClass<F extends Fields> {
  new (): Values<F> & Methods<F>
  /** Every field at its default; one shared value. */
  readonly none: any
  fromJson<M>(this: new () => M, json: unknown): M
  /** Builds a record from some of its fields: the others have their defaults. */
  of<M>(this: new () => M, values: Partial<Values<F>>): M
  /** The same from all fields. Whoever tells others what is stored uses this: a new field does not compile until it is told. */
  whole<M>(this: new () => M, values: Told<Values<F>>): M
}

/**
 * Declares a record once. The table of fields gives its reader, writer, equality, printed form and type:
 * `class UserTagModel extends Model('UserTagModel', { id: int, name: text }) {}`
 */
export function Model<F extends Fields>(name: string, declared: F): ModelClass<F> {
  const reader = `_${name}`
  const fields = Object.entries(declared).map(([key, of]): ModelField => {
    const fieldName = key.replace(/_([a-z0-9])/g, (_, letter: string) => letter.toUpperCase())
    return { key, name: fieldName, type: fieldTypeOf(of) }
  })

  class Record {
    [field: string]: unknown

    /** An empty object gives every field its default. */
    constructor(json: { [key: string]: unknown } = {}) {
      for (const { key, name, type } of fields) {
        const value = type.isLocal ? null : (json[key] ?? null)
        this[name] = value === null ? type.none : type.read(value)
      }
    }

    static get none() {
      const value = new this()
      Object.defineProperty(this, 'none', { value })
      return value
    }

    static fromJson(json: unknown) {
      if (!isObject(json)) throw new ModelReadError(reader, null, json, 'expected an object')
      try {
        return new this(json)
      } catch (cause) {
        // An error in a nested record already names its model and key.
        throw cause instanceof ModelReadError
          ? cause
          : new ModelReadError(reader, brokenKey(json), json, reasonOf(cause))
      }
    }

    static of(values: { [field: string]: unknown }) {
      const record = new this()
      for (const { name: field } of fields) if (values[field] !== undefined) record[field] = values[field]
      return record
    }

    static whole(values: { [field: string]: unknown }) {
      return this.of(values)
    }

    toJson() {
      const json: { [key: string]: unknown } = {}
      for (const field of fields) {
        if (field.type.isLocal) continue
        const value = field.type.write ? field.type.write(this[field.name]) : this[field.name]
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
      return (this.constructor as typeof Record).of({ ...this, ...changes })
    }

    toString() {
      const shown = ({ key, name, type }: ModelField) => (isSecret(key) ? MASK : printAs(type, this[name]))
      return `${name}(${fields.map((field) => `${field.name}: ${shown(field)}`).join(', ')})`
    }
  }

  const brokenKey = (json: { [key: string]: unknown }) =>
    fields.find(({ key, type }) => !type.isLocal && (json[key] ?? null) !== null && !fits(type, json[key]))?.key ?? null

  return Record as unknown as ModelClass<F>
}

const reasonOf = (cause: unknown) => (cause instanceof Error ? cause.message : String(cause))
