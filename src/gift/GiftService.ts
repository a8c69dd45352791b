import { goBack, replaceWith } from '../core/navigation'
import { find, findOrNull } from '../core/services'
import { type AppText, tr } from '../core/translations'
import type { GiftInfoModel, SendGiftResultModel } from '../models/gift'
import { TOO_FEW_DIAMONDS } from '../models/payment'
import { ApiResponse } from '../net/ApiResponse'
import { showConfirmDialog } from '../ui/layers/showConfirmDialog'
import { showToast } from '../ui/toast'
import { refreshDiamondBalance, takeDiamondBalance } from '../wallet/refreshDiamondBalance'
import { updateDiamondBalance } from '../wallet/updateDiamondBalance'
import type { GiftEffectPlayer } from './effects/GiftEffectPlayer'
import {
  fetchGiftPacket,
  fetchGiftPanel,
  type GiftSceneType,
  givePrivateGift,
  giveRoomGift,
  hasOpenGift,
} from './giftApi'

/**
 * Loads the gifts for one chat, room or gift wall, and gives them. It shows by itself why something failed, also when the
 * person has left the place meanwhile: they would believe that the gift has arrived.
 */
export class GiftService {
  /** How many gifts are on their way. */
  private sending = 0

  constructor(
    private sceneType: GiftSceneType,
    private sceneId: number,
    private owner: Owner,
  ) {}

  async fetchPanel() {
    const answer = await fetchGiftPanel(this.sceneType, this.sceneId)
    takeDiamondBalance(answer)
    return answer
  }

  async fetchBackpack() {
    const answer = await fetchGiftPacket(this.sceneType, this.sceneId)
    return answer.map((gifts) => gifts.map((gift) => gift.asBackpackGift))
  }

  async send({ gift, count, receivers, pageName }: Giving): Promise<Sent> {
    const total = count * receivers.length
    const { session, diamonds } = find('UserStore')
    if (gift.isFromPacket && gift.count < total) return this.toastFailure(refusal('礼物数量不足'))
    // Who gives the same again, since no answer has come, may have paid their last diamonds for it: the server knows.
    if (!gift.isFromPacket && !hasOpenGift()) {
      const cost = gift.price * total
      // Some may have been bought a moment ago, on a payment page or in another tab.
      if ((diamonds.peek() ?? 0) < cost) await refreshDiamondBalance()
      if (session?.isClosed) return refusal('赠送失败')
      if ((diamonds.peek() ?? Infinity) < cost) return this.offerTopUp(pageName)
    }
    this.sending++
    const answer = await (this.sceneType === 'room'
      ? giveRoomGift(this.sceneId, receivers, gift, count)
      : givePrivateGift(receivers[0]!, gift, count))
    this.sending--
    if (session?.isClosed) return answer
    // Another tab may have spent them.
    if (answer.code === TOO_FEW_DIAMONDS) {
      await refreshDiamondBalance()
      return this.offerTopUp(pageName)
    }
    if (!answer.isSuccess) return this.toastFailure(answer)
    const play = answer.data?.gift
    // Of two answers at about the same time, nobody knows which has the newer balance: then the server is asked.
    updateDiamondBalance(this.sending > 0 ? null : answer.map(({ diamondBalance }) => diamondBalance))
    if (play) this.owner.effectPlayer?.playGift(play.animId, { times: play.playCount, isNext: true })
    return answer
  }

  private async toastFailure(answer: Sent): Promise<Sent> {
    showToast(answer.message || tr('赠送失败'))
    // Shows what is left before the person can try again: another tab may have spent some.
    if (answer.status === 'error') await refreshDiamondBalance()
    return answer
  }

  private offerTopUp(scene: string): Sent {
    const refused = refusal('钻石不足')
    if (this.owner.isClosed) {
      showToast(refused.errorMessage) // a question would interrupt whatever they do by now
      return refused
    }
    const statistics = findOrNull('UserMotionStatistics')
    if (statistics) statistics.shortOfDiamonds.value = true
    void showConfirmDialog('not_enough_diamond_alert', {
      title: tr('钻石不足'),
      confirmText: tr('前往充值'),
      keepOpen: true,
      onConfirm: () => replaceWith('/topup', { parameters: { scene } }),
      onCancel: () => goBack(),
    })
    return refused
  }
}

type Sent = ApiResponse<SendGiftResultModel>

interface Giving {
  gift: GiftInfoModel
  /** For each receiver. */
  count: number
  receivers: readonly number[]
  /** Where it is given. The top-up page passes it to the statistics. */
  pageName: string
}

/** The page or room that gives. */
interface Owner {
  /** The person has left it. */
  readonly isClosed: boolean
  readonly effectPlayer?: Pick<GiftEffectPlayer, 'playGift'>
}

const refusal = (message: AppText): Sent => new ApiResponse({ status: 'error', message: tr(message), code: 1 })
