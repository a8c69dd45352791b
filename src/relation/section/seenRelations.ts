import { cachedPerLogin } from '../../core/cachedPerLogin'
import { computed, reactive } from '../../core/reactive'
import type { RsPersonalDetailModel } from '../../models/intimacy'
import type { IntimacyModel } from '../../models/user'
import { fetchIntimacyLevelDetail } from '../intimacy/intimacyApi'
import { fetchRelations } from './intimacyRelationsApi'

/** The relations of one person, shared by the top of their page and its tab. */
class Relations {
  readonly detail = reactive<RsPersonalDetailModel | null>(null)
  /** Intimacy between them and the person who looks. */
  readonly toMe = reactive<IntimacyModel | null>(null)
  readonly cp = computed(() => {
    const info = this.detail.value?.cpInfo
    return info?.user.userId ? info : null
  })
  private round = 0

  constructor(private userId: number) {}

  /** A request that fails leaves the old values. */
  load = async () => {
    const round = ++this.round
    const [detail, toMe] = await Promise.all([fetchRelations(this.userId), fetchIntimacyLevelDetail(this.userId)])
    if (round !== this.round) return detail
    if (detail.data) this.detail.value = detail.data
    if (toMe.data) this.toMe.value = toMe.data
    return detail
  }
}

/** The relations of a person as they were last loaded: they show at once, while they are loaded again. */
export const seenRelations = cachedPerLogin((userId: number) => new Relations(userId))
