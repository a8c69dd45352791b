import { isObject } from './fieldTypes'
import { int, Model, text } from './Model'

export const LetterStatus = { waiting: 0, agreed: 1, rejected: 2, expired: 3 } as const

/** A letter that asks somebody for a relation, or to end one. */
export class RelationLetter extends Model('RelationLetter', {
  sender_uid: int,
  record_id: int,
  relation_type_id: int,
  prop_id: int,
  relation_name: text,
  letter_title_img: text,
  status: int,
  expire_time: int,
  breakup_diamond: int,
  breakup_tax: int,
  relation_union_id: text,
  content: text,
  reason: text,
  message: text,
}) {
  static override fromJson = readAsFarAsItGoes as any
}

/** The answer to such a letter. */
export class RelationResult extends Model('RelationResult', {
  operator_uid: int,
  record_id: int,
  relation_type_id: int,
  relation_name: text,
  relation_union_id: text,
  prop_id: int,
  status: int,
  content: text,
  reason: text,
}) {
  static override fromJson = readAsFarAsItGoes as any
}

/** When a field is broken, the fields before it are still read, so that the letter can be shown. */
function readAsFarAsItGoes<M>(this: new (json?: object) => M, json: unknown): M {
  const keys = Object.keys((new this() as { toJson(): object }).toJson())
  const readable: Record<string, unknown> = {}
  let letter = new this()
  if (!isObject(json)) return letter
  try {
    for (const key of keys) {
      readable[key] = json[key]
      letter = new this(readable)
    }
  } catch {
    // The fields before the broken one stay.
  }
  return letter
}
