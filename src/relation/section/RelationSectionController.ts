import type { ProfileSectionInput } from '../../account/profileSections'
import { Controller } from '../../core/Controller'
import { computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { upToDate } from '../../core/upToDate'
import { CP_TYPE_ID } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import { openSheet } from '../../ui/layers/open'
import { applyForCpRelation, applyForRelation } from '../apply/applyForRelation'
import { unlockSeat } from '../apply/offerSeat'
import { type Ways, waysTo } from '../intimacy/Ways'
import { prepareNook } from '../nook/showRelationNookSheet'
import { openNookOn } from './openNookOn'
import { relationSlots } from './relationSlots'
import { seenRelations } from './seenRelations'

const inviteSheet = () => import('../lists/InviteListSheet')

/** Whom somebody is close to, on their page. */
export class RelationSectionController extends Controller {
  private readonly seen = seenRelations(this.owner.userId)
  readonly detail = this.seen.detail
  readonly toMe = this.seen.toMe
  /** Nothing is known yet, and this came in its place. */
  readonly failure = reactive<ApiResponse<unknown> | null>(null)
  readonly user = computed(() => find('UserStore').cachedUserInfo(this.owner.userId))

  readonly slots = computed(() => relationSlots(this.detail.value, this.owner.isOwn))
  readonly cp = this.seen.cp
  /** Who was asked to become their CP. */
  readonly askedCp = computed(
    () => this.detail.value?.inviteList.find(({ relationTypeId }) => relationTypeId === CP_TYPE_ID) ?? null,
  )

  constructor(readonly owner: ProfileSectionInput) {
    super()
    prepareNook()
    this.reload.freshen()
  }

  readonly reload = this.own(
    upToDate(
      async () => {
        const answer = await this.seen.load()
        if (!this.isClosed) this.failure.value = answer.data ? null : answer
      },
      { on: ['relations'] },
    ),
  )

  openNook = (unionId: string) => openNookOn(this.owner, unionId)

  /** On the own page one chooses whom to ask. */
  apply = () => this.ask(applyForRelation)
  applyForCp = () => this.ask(applyForCpRelation)

  unlock = async () => {
    if ((await unlockSeat(this.owner.userId)) && !this.isClosed) void this.reload()
  }

  private ask = async (how: (target: UserInfoModel, ways: Ways) => Promise<unknown>) => {
    const { isOwn, openGiftPanel } = this.owner
    trackEvent(isOwn ? 'relation_invite_click' : 'mine_relation_apply_click')
    const target = isOwn ? await this.chooseWhom() : this.user.peek()
    if (!target) return
    await how(target, waysTo(target.userId, openGiftPanel && (() => openGiftPanel())))
  }

  /** Somebody one has written with lately. */
  private async chooseWhom() {
    trackEvent('relation_invite_recent_chat_page_show')
    const { relationList = [], inviteList = [] } = this.detail.peek() ?? {}
    const asked = [this.cp.peek(), ...relationList, ...inviteList].flatMap((info) => info?.user.userId ?? [])
    const chosen = await openSheet<any, UserInfoModel>('/invite_list_sheet', inviteSheet, asked)
    if (chosen) trackEvent('relation_invite_recent_chat_invite_click')
    return chosen
  }
}
