import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import type { GiftEffectPlayer } from '../../gift/effects/GiftEffectPlayer'
import type { SendGiftInfo } from '../../models/gift'

const SHOWN_MS = 3000
export const LEAVING_MS = 350

/** What everybody in a room sees of each gift: a banner, one after the other, and the film over the page. */
export class RoomEffectService extends Controller {
  readonly banner = reactive<SendGiftInfo | null>(null)
  private waiting: SendGiftInfo[] = []

  constructor(private player: Pick<GiftEffectPlayer, 'playGift'>) {
    super()
  }

  onGiftGiven(given: SendGiftInfo) {
    this.waiting.push(given)
    if (!this.banner.peek()) this.showNextBanner()
    // Who gave it has seen their own film with the answer.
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
