/*
 * Keeps the state of the ranking page for the person named in the route. Opening the page, pulling
 * to refresh and sending a gift all go through `load`, which decides whether an answer may replace
 * the one on show. The gift panel exists only on somebody else's page, and so does the one-time
 * hint that points to it.
 */
import { fetchUserInfo } from '../../account/ownUser'
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { upToDate } from '../../core/upToDate'
import { privateGiftPanel } from '../../gift/GiftPanelHost'
import type { GuardRankModel } from '../../models/guard'
import type { ApiResponse } from '../../net/ApiResponse'
import { fetchRoomConf } from '../../room/roomApi'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { fetchGuardRank } from './guardApi'

/** The ranking of who has given one person most. Gifts can be sent from here, and count at once. */
export class GuardRankController extends Controller {
  /**
   * A missing or unreadable `uid` becomes 0. The fields below depend on this one, so it has to
   * come first.
   */
  readonly userId = Number.parseInt(this.page.parameters.uid ?? '', 10) || 0
  readonly isOwn = this.userId === find('UserStore').userId
  /**
   * Null until the first answer; after that it may also hold a failure.
   */
  readonly rank = reactive<ApiResponse<GuardRankModel> | null>(null)
  readonly user = computed(() => find('UserStore').cachedUserInfo(this.userId))
  /** A hint at the button to send gifts, shown once on this device. */
  readonly isGuideShown = reactive(false)
  readonly gifts = this.isOwn ? null : this.own(this.openGifts())

  constructor(private page: Layer) {
    super()
    trackEvent('protect_rank_page_show', { enter_type: page.parameters.scene ?? '' })
    void fetchUserInfo(this.userId)
    void this.load()
    // The own page returns before the flag is written, so a visit there does not use up the hint.
    if (this.isOwn || LocalStore.get('has_show_guard_rank_guide')) return
    LocalStore.put('has_show_guard_rank_guide', true)
    this.isGuideShown.value = true
  }

  private openGifts() {
    // `load` is assigned after `gifts`, so the callback has to look it up when it runs and cannot
    // be replaced by `this.load` itself.
    return privateGiftPanel(this.page, this.userId, { pageName: '守护榜', topUpScene: '守护' }, () => void this.load())
  }

  readonly load = this.own(
    upToDate(() => fetchGuardRank(this.userId), {
      show: (answer) => {
        // A failure is shown only while there is no data yet. Later ones leave the list as it is,
        // and `refresh` reports them in a toast.
        if (answer.data || !this.rank.peek()?.data) this.rank.value = answer
      },
    }),
  )

  refresh = async () => {
    const answer = await this.load()
    // Compared with false because `load` may settle without an answer, and then there is nothing
    // to report.
    if (answer?.isSuccess === false) showToast(answer.errorMessage)
  }

  /** Opens the ranking of the voice rooms, a web page. */
  openPartyRank = async () => {
    const answer = await runAction(this, fetchRoomConf)
    if (answer?.data) await navigateTo('/web', { arguments: { url: answer.data.linkUrl, show_app_nav_bar: false } })
  }

  endGuide = () => {
    this.isGuideShown.value = false
  }

  guard = (enterType: string) => {
    this.endGuide()
    this.gifts?.open(enterType)
  }
}
