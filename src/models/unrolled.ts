interface Field {
  key: string
  name: string
  none: unknown
  read(json: unknown): unknown
}

type Target = { [name: string]: unknown }

/**
 * Reads a record by one assignment after another. Lists bring thousands of records, and a loop over the fields takes
 * ten times as long. The text is made of declared names alone. Null: a policy forbids to make code from text.
 */
export function unrolled(fields: readonly Field[]): ((record: Target, json: Target) => void) | null {
  const parts = fields.map((_, at) => `none${at}, read${at}`)
  const steps = fields.map(
    ({ key, name }, at) => `value = json.${key}; record.${name} = value == null ? none${at} : read${at}(value);`,
  )
  try {
    const make = new Function(`[${parts.join()}]`, `return (record, json) => { let value; ${steps.join('')} }`)
    return make(fields.flatMap((field) => [field.none, field.read]))
  } catch {
    return null
  }
}
