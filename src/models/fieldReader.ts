import type { FieldType } from './fieldTypes'

/** Makes the function that reads a model's fields. Generated code is several times as fast, which long lists need. */
export function fieldReader(fields: readonly ModelField[]): ReadFields {
  try {
    return generated(fields)
  } catch {
    return looped(fields) // a content security policy forbids generated code
  }
}

/** A declared field: "user_id" in the JSON, `userId` in the record. */
export interface ModelField {
  key: string
  name: string
  type: FieldType<unknown>
}

type Values = { [name: string]: unknown }

/** Fills a record's fields from the JSON. Missing ones get their default. */
export type ReadFields = (record: Values, json: Values) => void

const readerOf = ({ type }: ModelField) => (type.isLocal ? () => type.none : type.read)

const looped = (fields: readonly ModelField[]): ReadFields => {
  const steps = fields.map((field) => ({ ...field, none: field.type.none, read: readerOf(field) }))
  return (record, json) => {
    for (const { key, name, none, read } of steps) {
      const value = json[key]
      record[name] = value === undefined || value === null ? none : read(value)
    }
  }
}

/** Does what `looped` does, as generated code. That is made of declared names only, never of data. */
function generated(fields: readonly ModelField[]): ReadFields {
  const parts = fields.map((_, at) => `none${at}, read${at}`)
  const steps = fields.map(
    ({ key, name }, at) => `value = json.${key}; record.${name} = value == null ? none${at} : read${at}(value);`,
  )
  const make = new Function(`[${parts.join()}]`, `return (record, json) => { let value; ${steps.join('')} }`)
  return make(fields.flatMap((field) => [field.type.none, readerOf(field)]))
}
