import type { ProfileSectionInput } from '../../account/profileSections'
import { Controller } from '../../core/Controller'
import { computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { CP_TYPE_ID } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import { applyForCpRelation, applyForRelation } from '../apply/applyForRelation'
import { unlockSeat } from '../apply/offerSeat'
import { type Ways, waysTo } from '../intimacy/Ways'
import { showRelationNookSheet } from '../nook/showRelationNookSheet'
import { relationSlots } from './relationSlots'
import { seenRelations } from './seenRelations'

/** Whom somebody is close to, on their page. */
export class RelationSectionController extends Controller {
  private readonly seen = seenRelations(this.owner.userId)
  readonly detail = this.seen.detail
  readonly toMe = this.seen.toMe
  /** Nothing is known yet, and this came in its place. */
  readonly failure = reactive<ApiResponse<unknown> | null>(null)
  readonly user = computed(() => find('UserStore').cachedUserInfo(this.owner.userId))

  readonly slots = computed(() => relationSlots(this.detail.value, this.owner.isOwn))
  readonly cp = computed(() => {
    const info = this.detail.value?.cpInfo
    return info?.user.userId ? info : null
  })
  /** Who was asked to become their CP. */
  readonly askedCp = computed(
    () => this.detail.value?.inviteList.find(({ relationTypeId }) => relationTypeId === CP_TYPE_ID) ?? null,
  )

  constructor(readonly owner: ProfileSectionInput) {
    super()
    const cmds = ['intimacy_relation_invite_result', 'intimacy_relation_destroy_result']
    this.own(find('ImMessageHub').register({ cmds, onNewMessage: () => void this.reload() }))
  }

  reload = async () => {
    const answer = await this.seen.load()
    if (!this.isClosed) this.failure.value = answer.data ? null : answer
  }
  onShown = () => void this.reload()

  openNook = (unionId: string) => showRelationNookSheet(unionId, this.owner.userId)

  /** Null on the own page: nobody asks themselves. */
  readonly apply = this.owner.isOwn ? null : () => this.ask(applyForRelation)
  readonly applyForCp = this.owner.isOwn ? null : () => this.ask(applyForCpRelation)

  unlock = async () => {
    if ((await unlockSeat(this.owner.userId)) && !this.isClosed) void this.reload()
  }

  private get ways() {
    const { userId, openGiftPanel } = this.owner
    return waysTo(userId, openGiftPanel && (() => openGiftPanel('亲密关系')))
  }

  private ask = async (how: (target: UserInfoModel, ways: Ways) => Promise<unknown>) => {
    trackEvent('mine_relation_apply_click')
    const target = this.user.peek()
    if (target) await how(target, this.ways)
    if (!this.isClosed) void this.reload()
  }
}
