/*
 * Holds what the relation tab shows of one person and carries out its taps. The data lives in a
 * seenRelations entry; seats and askedCp are computed from its detail and follow it. Both ways of
 * applying run through applyWith, which settles on a target and hands it to the given function
 * together with the actions for that person.
 */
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
import { type IntimacyActions, intimacyActionsFor } from '../intimacy/intimacyActions'
import { preloadNookSheet } from '../nook/showRelationNookSheet'
import { openNookFromProfile } from './openNookFromProfile'
import { relationSeats } from './relationSeats'
import { seenRelations } from './seenRelations'

/**
 * A function, so the code of the sheet is not loaded until somebody has to be chosen.
 */
const inviteSheet = () => import('../lists/InviteListSheet')

/** The relations of the person whose page it is: shows them, and applies for new ones. */
export class RelationSectionController extends Controller {
  private readonly seen = seenRelations(this.owner.userId)
  readonly detail = this.seen.detail
  readonly toMe = this.seen.toMe
  /** Why nothing could be loaded; null while there is something to show. */
  readonly failure = reactive<ApiResponse<unknown> | null>(null)
  readonly user = computed(() => find('UserStore').cachedUserInfo(this.owner.userId))

  readonly seats = computed(() => relationSeats(this.detail.value, this.owner.isOwn))
  readonly cp = this.seen.cp
  /** Who was asked to become their CP, and has not answered yet. */
  readonly askedCp = computed(
    () => this.detail.value?.inviteList.find(({ relationTypeId }) => relationTypeId === CP_TYPE_ID) ?? null,
  )

  constructor(readonly owner: ProfileSectionInput) {
    super()
    preloadNookSheet()
    this.reload.freshen()
  }

  readonly reload = this.own(
    upToDate(() => this.seen.load(), {
      // Keeps just the failure. The values detail, toMe and cp belong to the seen entry, so there
      // is nothing to copy here.
      show: (answer) => {
        this.failure.value = answer.data ? null : answer
      },
      on: ['relations'],
    }),
  )

  openNook = (unionId: string) => openNookFromProfile(this.owner, unionId)

  apply = () => this.applyWith(applyForRelation)
  applyForCp = () => this.applyWith(applyForCpRelation)

  unlock = async () => {
    // The tab may be closed while unlockSeat is waiting; isClosed keeps it from loading again
    // after that. A seat that was not unlocked needs no reload either.
    if ((await unlockSeat(this.owner.userId)) && !this.isClosed) void this.reload()
  }

  /** On their own page, people first choose whom to ask. */
  private applyWith = async (apply: (target: UserInfoModel, actions: IntimacyActions) => Promise<unknown>) => {
    const { isOwn, openGiftPanel } = this.owner
    trackEvent(isOwn ? 'relation_invite_click' : 'mine_relation_apply_click')
    // Empty when the choice was dismissed, or when the owner's info is not cached. Nothing is
    // applied for then.
    const target = isOwn ? await this.choosePerson() : this.user.peek()
    if (!target) return
    // Without a gift panel the actions get undefined, not a function that would fail when called.
    await apply(target, intimacyActionsFor(target.userId, openGiftPanel && (() => openGiftPanel())))
  }

  /** Offers people from recent chats. */
  private async choosePerson() {
    trackEvent('relation_invite_recent_chat_page_show')
    const { relationList = [], inviteList = [] } = this.detail.peek() ?? {}
    // The ids of people who already have a relation or an open invitation. With no CP, a relation
    // with 7 and an invitation to 9, this is [7, 9]: the missing CP becomes an empty array, which
    // flatMap drops.
    const asked = [this.cp.peek(), ...relationList, ...inviteList].flatMap((info) => info?.user.userId ?? [])
    const chosen = await openSheet<any, UserInfoModel>('/invite_list_sheet', inviteSheet, asked)
    if (chosen) trackEvent('relation_invite_recent_chat_invite_click')
    return chosen
  }
}
