import { find } from '../../core/services'
import type { RelationshipConfigModel } from '../../models/intimacy'
import { parseHexColor } from '../../ui/parseHexColor'

/** Pink while the relation is not known. */
export const relationColor = (type: RelationshipConfigModel | null) => parseHexColor(type?.color ?? '') ?? '#ff87c5'

export const findRelationType = (id: number) => find('IntimacyConfigService').findRelationType(id)
/** Puts a relation's name in place of "%": within an English sentence it begins with a small letter. */
export const withRelation = (sentence: string, name: string) =>
  sentence.replace('%', () => name.replace(/^\p{Lu}(?=\p{Ll})/u, (letter) => letter.toLowerCase()))

/** The name in the person's language. `fallback` is the name that came with a message, for an unknown relation. */
export const translatedRelationName = (typeId: number, fallback: string) => findRelationType(typeId)?.name ?? fallback

export const findRing = (id: number) => find('DressUp').findIntimateRelationProp(id)
