import { computed, reactive } from '../../core/reactive'
import { seenBy } from '../../core/seenBy'
import type { RsPersonalDetailModel } from '../../models/intimacy'
import type { IntimacyModel } from '../../models/user'
import { fetchIntimacyLevelDetail } from '../intimacy/intimacyApi'
import { fetchRelations } from './relationsApi'

/** Whom somebody is close to. The head of their page and its tab show the same. */
export class SeenRelations {
  readonly detail = reactive<RsPersonalDetailModel | null>(null)
  /** What they and the person who looks are to each other. */
  readonly toMe = reactive<IntimacyModel | null>(null)
  readonly cp = computed(() => {
    const info = this.detail.value?.cpInfo
    return info?.user.userId ? info : null
  })
  private round = 0

  constructor(private userId: number) {}

  /** What cannot be asked now keeps what it was. */
  load = async () => {
    const round = ++this.round
    const [detail, toMe] = await Promise.all([fetchRelations(this.userId), fetchIntimacyLevelDetail(this.userId)])
    if (round !== this.round) return detail
    if (detail.data) this.detail.value = detail.data
    if (toMe.data) this.toMe.value = toMe.data
    return detail
  }
}

export const seenRelations = seenBy((userId: number) => new SeenRelations(userId))
