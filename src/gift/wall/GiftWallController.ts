import type { ProfileSectionInput } from '../../account/profileSections'
import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { serverValue } from '../../core/serverValue'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { type GiftInfoModel, GiftNamerModel, type GiftWallModel } from '../../models/gift'
import type { UserInfoModel } from '../../models/user'
import { ApiResponse } from '../../net/ApiResponse'
import { fetchGuardians } from '../../relation/guard/guardApi'
import { showLoading } from '../../ui/loading'
import { runAction } from '../../ui/runAction'
import { TabController } from '../../ui/tabs/TabController'
import { showToast } from '../../ui/toast'
import { GiftService } from '../GiftService'
import { fetchGiftNamerInfo, fetchGiftWall } from '../giftApi'
import { showGiftNamingDialog } from './showGiftNamingDialog'

/** The gift wall on a person's page: all gifts, and which of them the person received and sent. */
export class GiftWallController extends Controller {
  /** How the last load ended; null until it has. */
  readonly wall = serverValue<ApiResponse<GiftWallModel> | null>(null)
  /** What they received, and what they sent. */
  readonly sides = this.own(new TabController())
  /** Who gives them most; null until loaded. */
  readonly guardians = reactive<readonly UserInfoModel[] | null>(null)
  readonly isLitShown = reactive(true)
  private readonly service = new GiftService('giftWall', this.owner.userId, this)

  constructor(readonly owner: ProfileSectionInput) {
    super()
    this.load.freshen()
  }

  readonly load = this.own(
    upToDate(
      () => {
        void this.loadGuardians()
        return fetchGiftWall(this.owner.userId)
      },
      {
        show: (answer) => {
          // A failed reload keeps what is shown.
          if (answer.isSuccess || !this.wall.peek()?.data) this.wall.take({ data: answer, askedAt: answer.askedAt })
        },
      },
    ),
  )

  private async loadGuardians() {
    const fresh = this.latest('guardians')
    const { data } = await fetchGuardians(this.owner.userId)
    if (data && fresh()) this.guardians.value = data
  }

  reload = this.load

  /** Opens the dialog that says who has named this gift, and how many one has to send to name it oneself. */
  openNaming = async (gift: GiftInfoModel) => {
    const { userId, isOwn } = this.owner
    const answer = await runAction(this, () => fetchGiftNamerInfo(userId, gift.id))
    if (!answer) return
    void showGiftNamingDialog({
      gift,
      info: answer.data,
      isOwnWall: isOwn,
      isOfSent: this.sides.index.peek() === 1,
      send: (count) => this.sendForNaming(gift, count),
    })
  }

  /** True if it was sent. Changes the wall without loading it again. */
  sendForNaming = async (gift: GiftInfoModel, count: number) => {
    const giving = { gift, count, receivers: [this.owner.userId], pageName: '守护' }
    const answer = await showLoading(() => this.service.send(giving), this)
    if (this.isClosed || !answer.isSuccess) return false
    showToast(tr(gift.namer ? '赠送成功' : '冠名成功'))
    const me = find('UserStore').mineInfo.peek()
    const wall = this.wall.peek()
    if (!me || !wall?.data) return true
    const namer = GiftNamerModel.of({ userId: me.userId, avatar: me.avatar, nickname: me.nickname })
    this.wall.change(ApiResponse.success(wall.data.withGift(gift.id, count, namer)))
    return true
  }
}
