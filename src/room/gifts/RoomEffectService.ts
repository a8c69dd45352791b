import { Controller } from '../../core/Controller'
import { type ReadonlySignal, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { isAppSeen } from '../../core/upToDate'
import type { GiftEffectPlayer } from '../../gift/effects/GiftEffectPlayer'
import type { SendGiftInfo } from '../../models/gift'

const SHOWN_MS = 3000
const LEAVING_MS = 350

/** Shows each gift that is given in the room: a banner, one after the other, and the animation over the page. */
export class RoomEffectService extends Controller {
  readonly banner = reactive<SendGiftInfo | null>(null)
  private waiting: SendGiftInfo[] = []

  constructor(
    private player: Pick<GiftEffectPlayer, 'playGift'>,
    private isInView: ReadonlySignal<boolean>,
  ) {
    super()
  }

  onGiftGiven(given: SendGiftInfo) {
    // Whoever comes back would see all gifts of the last hour, one after the other.
    if (!this.isInView.peek() || !isAppSeen.peek()) return
    this.waiting.push(given)
    if (!this.banner.peek()) this.showNextBanner()
    // For the giver it has played with the answer to their request.
    if (given.sender.userId !== find('UserStore').userId) void this.player.playGift(given.gift.animId)
  }

  private showNextBanner() {
    const given = this.waiting.shift() ?? null
    this.banner.value = given
    if (!given) return
    this.later(SHOWN_MS, () => {
      this.banner.value = given.with({ isExiting: true })
      this.later(LEAVING_MS, () => {
        this.banner.value = null
        this.showNextBanner()
      })
    })
  }
}
