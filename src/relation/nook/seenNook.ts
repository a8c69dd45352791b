import { cachedPerLogin } from '../../core/cachedPerLogin'
import { reactive } from '../../core/reactive'
import type { RsNookModel } from '../../models/intimacy'

/** Each nook as it was last loaded: it shows at once, while it is loaded again. */
export const seenNook = cachedPerLogin((_unionId: string) => reactive<RsNookModel | null>(null))
