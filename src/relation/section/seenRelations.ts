import { cachedPerLogin } from '../../core/cachedPerLogin'
import { computed } from '../../core/reactive'
import { serverValue } from '../../core/serverValue'
import type { RsPersonalDetailModel } from '../../models/intimacy'
import type { IntimacyModel } from '../../models/user'
import { fetchIntimacyLevelDetail } from '../intimacy/intimacyApi'
import { fetchRelations } from './intimacyRelationsApi'

/** The relations of a person as they were last loaded: they show at once, while they are loaded again. */
export const seenRelations = cachedPerLogin((userId: number) => new Relations(userId))

/** The relations of one person, shared by the top of their page and its tab. */
class Relations {
  readonly detail = serverValue<RsPersonalDetailModel | null>(null)
  /** Intimacy between them and the person who looks. */
  readonly toMe = serverValue<IntimacyModel | null>(null)
  readonly cp = computed(() => {
    const info = this.detail.value?.cpInfo
    return info?.user.userId ? info : null
  })

  constructor(private userId: number) {}

  /** A request that fails leaves the old values. */
  load = async () => {
    const [detail, toMe] = await Promise.all([fetchRelations(this.userId), fetchIntimacyLevelDetail(this.userId)])
    this.detail.take(detail)
    this.toMe.take(toMe)
    return detail
  }
}
