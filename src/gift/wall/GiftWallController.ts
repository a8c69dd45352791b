import type { ProfileSectionInput } from '../../account/profileSections'
import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { serverValue } from '../../core/serverValue'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import type { GiftInfoModel, GiftNamerInfoModel, GiftWallModel } from '../../models/gift'
import { ApiResponse } from '../../net/ApiResponse'
import { loadable } from '../../net/loadable'
import { fetchGuardians } from '../../relation/guard/guardApi'
import { showLoading } from '../../ui/loading'
import { runAction } from '../../ui/runAction'
import { TabController } from '../../ui/tabs/TabController'
import { showToast } from '../../ui/toast'
import { isPriceSeen } from '../../wallet/isPriceSeen'
import { GiftService } from '../GiftService'
import { fetchGiftNamerInfo, fetchGiftWall } from '../giftApi'
import { countForName, isOwnName, showGiftNamingDialog } from './showGiftNamingDialog'

/** The gift wall on a person's page: all gifts, and which of them the person received and sent. */
export class GiftWallController extends Controller {
  /** How the last load ended; null until it has. */
  readonly wall = serverValue<ApiResponse<GiftWallModel> | null>(null)
  /** What they received, and what they sent. */
  readonly sides = this.own(new TabController())
  /** Who gives them most. */
  readonly guardians = this.own(loadable(() => fetchGuardians(this.owner.userId)))
  readonly isLitShown = reactive(true)
  private readonly service = new GiftService('giftWall', this.owner.userId, this)

  constructor(readonly owner: ProfileSectionInput) {
    super()
    this.load.freshen()
    this.guardians.freshen()
  }

  readonly load = this.own(
    upToDate(() => fetchGiftWall(this.owner.userId), {
      show: (answer) => {
        // A failed reload keeps what is shown.
        if (answer.isSuccess || !this.wall.peek()?.data) this.wall.take({ data: answer, askedAt: answer.askedAt })
      },
    }),
  )

  reload = () => Promise.all([this.load(), this.guardians.load()])

  /** Opens the dialog that says who has named this gift, and how many one has to send to name it oneself. */
  openNaming = async (gift: GiftInfoModel) => {
    const { userId, isOwn } = this.owner
    const info = serverValue<GiftNamerInfoModel | null>(null)
    const ask = async () => {
      const answer = await runAction(this, () => fetchGiftNamerInfo(userId, gift.id))
      if (!answer) return null
      info.take(answer)
      return countForName(answer.data)
    }
    if ((await ask()) === null) return
    const send = async () => {
      // Somebody else may have given more meanwhile.
      const isSeen = await isPriceSeen(countForName(info.peek()), ask)
      return isSeen && this.sendForNaming(gift, countForName(info.peek()))
    }
    void showGiftNamingDialog({ gift, info, isOwnWall: isOwn, isOfSent: this.sides.index.peek() === 1, send })
  }

  /** True if it was sent. Changes the wall without loading it again. */
  sendForNaming = async (gift: GiftInfoModel, count: number) => {
    const { userId } = this.owner
    const { answer, info } = await showLoading(async () => {
      const answer = await this.service.send({ gift, count, receivers: [userId], pageName: '守护' })
      return { answer, info: answer.isSuccess ? (await fetchGiftNamerInfo(userId, gift.id)).data : null }
    }, this)
    if (this.isClosed || !answer.isSuccess) return false
    showToast(tr(!gift.namer && isOwnName(info) ? '冠名成功' : '赠送成功'))
    const wall = this.wall.peek()?.data
    if (wall) this.wall.change(ApiResponse.success(wall.withGift(gift.id, count, info?.namer ?? gift.namer)))
    return true
  }
}
