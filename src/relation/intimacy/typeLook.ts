import { find } from '../../core/services'
import type { RelationshipConfigModel } from '../../models/intimacy'
import { parseHexColor } from '../../ui/parseHexColor'

/** The colour of a relation; pink while it is not known. */
export const colorOf = (type: RelationshipConfigModel | null) => parseHexColor(type?.color ?? '') ?? '#ff87c5'

export const findType = (id: number) => find('IntimacyConfigService').findRelationType(id)
/** In the language of who reads it. `written` is how the sender's server called it. */
export const nameOf = (typeId: number, written = '') => findType(typeId)?.name ?? written

export const findRing = (id: number) => find('DressUp').findIntimateRelationProp(id)
