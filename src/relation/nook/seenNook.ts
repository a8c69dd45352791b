import { reactive } from '../../core/reactive'
import { seenBy } from '../../core/seenBy'
import type { RsNookModel } from '../../models/intimacy'

/** Each nook as it was last loaded: it shows at once, while it is loaded again. */
export const seenNook = seenBy((_unionId: string) => reactive<RsNookModel | null>(null))
