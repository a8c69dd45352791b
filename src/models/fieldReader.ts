import type { Kind } from './kinds'

/** A declared field: "user_id" in the JSON, `userId` in the record. */
export interface Field {
  key: string
  name: string
  kind: Kind<unknown>
}

type Values = { [name: string]: unknown }

/** Gives each field of a record what the JSON holds for it, or its default. */
export type ReadFields = (record: Values, json: Values) => void

const readerOf = ({ kind }: Field) => (kind.isLocal ? () => kind.none : kind.read)

const looped = (fields: readonly Field[]): ReadFields => {
  const steps = fields.map((field) => ({ ...field, none: field.kind.none, read: readerOf(field) }))
  return (record, json) => {
    for (const { key, name, none, read } of steps) {
      const value = json[key]
      record[name] = value === undefined || value === null ? none : read(value)
    }
  }
}

/** The same loop with its steps written out, in a text that is made of declared names alone. */
function writtenOut(fields: readonly Field[]): ReadFields {
  const parts = fields.map((_, at) => `none${at}, read${at}`)
  const steps = fields.map(
    ({ key, name }, at) => `value = json.${key}; record.${name} = value == null ? none${at} : read${at}(value);`,
  )
  const make = new Function(`[${parts.join()}]`, `return (record, json) => { let value; ${steps.join('')} }`)
  return make(fields.flatMap((field) => [field.kind.none, readerOf(field)]))
}

/** Lists bring thousands of records, and written out they are read several times as fast. */
export function fieldReader(fields: readonly Field[]): ReadFields {
  try {
    return writtenOut(fields)
  } catch {
    return looped(fields) // a policy forbids to make code from text
  }
}
