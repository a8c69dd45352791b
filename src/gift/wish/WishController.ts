import { Controller } from '../../core/Controller'
import { navigateTo } from '../../core/navigation'
import { onChange } from '../../core/onChange'
import { reactive } from '../../core/reactive'
import { type ServerValue, serverValue } from '../../core/serverValue'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { GiftInfoModel } from '../../models/gift'
import type { WishHistoryModel, WishModel } from '../../models/wish'
import type { ApiResponse } from '../../net/ApiResponse'
import { type Loadable, loadable } from '../../net/loadable'
import { runAction, successOrToast } from '../../ui/runAction'
import { TabController } from '../../ui/tabs/TabController'
import { showToast } from '../../ui/toast'
import {
  createWishTask,
  deleteWishTask,
  fetchRoomWishList,
  fetchWishHelpRecords,
  fetchWishInfo,
  type HelpSide,
} from './wishApi'

/** What the wishes need from their room. */
interface WishPlace {
  roomId: number
  /** What can be wished for. */
  gifts(): Loadable<readonly GiftInfoModel[]>
  /** Opens the room's gift panel with this gift, for whoever wished for it. */
  openGift(gift: GiftInfoModel, userId: number): void
}

type WishPageContentType = 'mainType' | 'recordType' | 'myWishType'
export const HELP_SIDES: readonly HelpSide[] = ['helpedMe', 'helped']

/** The wishes of a room: it lives as long as the room is open. */
export class WishController extends Controller {
  /** One for each person in the room who has wishes. */
  readonly wishes = this.own(loadable(() => fetchRoomWishList(this.place.roomId), { on: ['wishes'], isDaily: true }))
  readonly myWish = this.own(loadable(() => fetchWishInfo(find('UserStore').userId), { on: ['wishes'], isDaily: true }))
  /** The wishes of the person whose sheet is open, or why they could not be loaded. */
  readonly userWish = serverValue<ApiResponse<WishModel> | null>(null)
  /** What the sheet of wishes shows; it opens again with the same. */
  readonly content = reactive<WishPageContentType>('mainType')
  readonly recordTabs = this.own(new TabController())
  /** Null until loaded. */
  readonly records = {
    helpedMe: serverValue<ApiResponse<readonly WishHistoryModel[]> | null>(null),
    helped: serverValue<ApiResponse<readonly WishHistoryModel[]> | null>(null),
  }

  constructor(readonly place: WishPlace) {
    super()
    this.own(onChange(this.recordTabs.index, (at) => void this.loadHelpRecords(at)))
  }

  load() {
    void this.wishes.load()
    void this.myWish.load()
  }

  loadWishInfo = async (userId: number) => {
    if (this.userWish.peek()?.data?.user.userId !== userId) this.userWish.change(null)
    const answer = await fetchWishInfo(userId)
    this.keepOrTake(this.userWish, answer)
    return answer
  }

  loadHelpRecords = async (at = this.recordTabs.index.peek()) => {
    const side = HELP_SIDES[at]!
    this.keepOrTake(this.records[side], await fetchWishHelpRecords(side))
  }

  /** A failed reload keeps what is shown. */
  private keepOrTake<T>(shown: ServerValue<ApiResponse<T> | null>, answer: ApiResponse<T>) {
    if (answer.data || !shown.peek()?.data) shown.take({ data: answer, askedAt: answer.askedAt })
  }

  openMain = () => {
    this.content.value = 'mainType'
  }
  openMine = () => {
    void this.myWish.load()
    this.content.value = 'myWishType'
  }
  openRecords = () => {
    this.content.value = 'recordType'
  }

  openChat = (userId: number) =>
    navigateTo('/chatDetails', { arguments: userId, parameters: { scene: '心愿任务点击' } })

  /** True if it was created. */
  createWish = async (gift: GiftInfoModel, sort: number, count: number): Promise<boolean> => {
    if (this.myWish.peek()?.wishGifts.some((wish) => wish.gift.id === gift.id)) {
      showToast(tr('该礼物已经设置过了，请换其他礼物吧'))
      return false
    }
    const answer = successOrToast(this, await createWishTask(gift.id, count, sort), '创建心愿失败')
    if (!answer) return false
    showToast(tr('创建心愿成功'))
    return true
  }

  deleteWish = async (gift: GiftInfoModel) => {
    const task = this.myWish.peek()?.wishTask
    if (!task || !(await runAction(this, () => deleteWishTask(gift.id, task.id), '操作失败'))) return
    showToast(tr('删除心愿成功'))
  }

  /** The room has sent a new list. */
  onTasksUpdate(wishes: readonly WishModel[]) {
    this.wishes.signal.change(wishes)
  }

  /** Somebody gave a gift that was wished for: `event` has the wish as it is now, and the one that follows. */
  onGiftProcess(event: WishModel) {
    const { user, wishGift: changed, nextWishGift, wishTask } = event
    const helped = (known: WishModel) => {
      const wishGifts = known.wishGifts.map((wish) => (wish.gift.id === changed?.gift.id ? changed : wish))
      return known.user.userId === user.userId ? known.with({ wishGifts, wishTask }) : known
    }
    this.userWish.edit((answer) => answer?.map(helped) ?? null)
    this.myWish.signal.edit((wish) => wish && helped(wish))
    const news = event.with({ wishGift: nextWishGift ?? changed, nextWishGift: null })
    this.wishes.signal.edit((wishes) => {
      if (!wishes) return null
      const isKnown = wishes.some((wish) => wish.user.userId === user.userId)
      return isKnown ? wishes.map((wish) => (wish.user.userId === user.userId ? news : wish)) : [news, ...wishes]
    })
  }
}
