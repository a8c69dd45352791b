import { reactive } from '../../core/reactive'
import { seenBy } from '../../core/seenBy'
import type { RsNookModel } from '../../models/intimacy'

/** How a nook looked last: it opens so, and asks behind. */
export const seenNook = seenBy((_unionId: string) => reactive<RsNookModel | null>(null))
