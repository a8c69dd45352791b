/*
 * Shows one person's wishes in a sheet, with the time left and a button to give each gift. The
 * controller asks `WishController` to load them and reads the answer from its shared `userWish`,
 * so a gift given in the room changes the open sheet as well. A ticking server time drives the
 * countdown. Helping ends here: the sheet closes and the room opens its gift panel.
 */
import { serverNow } from '../../platform/serverClock'
import './wish.css'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { type AppText, tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import type { WishGiftModel, WishModel } from '../../models/wish'
import { AppButton } from '../../ui/AppButton'
import { openSheet } from '../../ui/layers/open'
import { showLoading } from '../../ui/loading'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { showToast } from '../../ui/toast'
import { countdownText } from './countdownText'
import type { WishController } from './WishController'
import { WISH_STATUS, WishGiftLook, WishProgress } from './wishLooks'

export const showUserWishSheet = (wishes: WishController, userId: number) =>
  openSheet('host_wish', userWishSheet, { wishes, userId })

interface Input {
  wishes: WishController
  userId: number
}

/**
 * The countdown goes down to single seconds, so it needs a tick for each.
 */
const TICK_MS = 1000

/** The wishes of one person, and how long others can still help with them. */
class UserWishController extends Controller {
  private readonly now = reactive(serverNow())
  readonly wish = this.sheet.arguments.wishes.userWish
  /**
   * Times are in milliseconds. With 3,599,500 left, the floor gives 3599 seconds and the text says
   * 59 minutes; with 500 left it says 0 seconds.
   */
  readonly statusText = computed(() => {
    const task = this.wish.value?.data?.wishTask
    if (!task) return ''
    const left = task.expireTime - this.now.value
    // Only a wish under way with an expiry time counts down. A completed one keeps its label
    // whatever the clock says, and an expiry of zero shows the plain status instead of a time long
    // past.
    if (task.status !== 'underway' || !task.expireTime) return tr(WISH_STATUS[task.status])
    // The clock can pass the expiry before a new status arrives, so the text turns to expired by
    // itself.
    return left > 0 ? countdownText(Math.floor(left / 1000)) : tr('已过期')
  })

  constructor(readonly sheet: Layer<Input>) {
    super()
    void this.loadOrToast()
    const ticker = setInterval(() => {
      this.now.value = serverNow()
    }, TICK_MS)
    // Without this the interval would go on after the sheet has closed, and keep the controller in
    // memory.
    this.own(() => clearInterval(ticker))
  }

  /**
   * Fields are set before the constructor's body runs, so the constructor can call `loadOrToast`
   * although both stand below it.
   */
  private readonly load = this.own(
    upToDate(() => this.sheet.arguments.wishes.loadWishInfo(this.sheet.arguments.userId)),
  )
  loadOrToast = async () => {
    const answer = await showLoading(this.load, this)
    // The answer may be undefined, and then there is no toast: only an explicit failure has a
    // message to show.
    if (answer?.isSuccess === false) showToast(answer.errorMessage)
  }

  /**
   * Closes the sheet before the room's panel opens, and names the wisher as the one who receives
   * the gift.
   */
  help = (wish: WishGiftModel) => {
    this.sheet.close()
    this.sheet.arguments.wishes.place.openGift(wish.gift, this.sheet.arguments.userId)
  }
}

const userWishSheet = atHand(
  screen(
    (sheet: Layer<Input>) => new UserWishController(sheet),
    (wishes) => <UserWishSheet wishes={wishes} />,
  ),
)

const RULES: readonly AppText[] = [
  '完成每期心愿任务，可立即获得心愿头像框奖励，获得的头像框将在7天后自动失效',
  '每期心愿礼物自动更新，你可在每周一0点，重新为她助力哦~',
  '6个心愿全部设置并完成才算成功哦~',
]

const UserWishSheet = ({ wishes }: { wishes: UserWishController }) => {
  // While this is null the headings and rules already stand, with an empty grid between them. A
  // failure puts a retry in place of the grid.
  const answer = wishes.wish.value
  return (
    <section class="wish-sheet scroll-area flex max-h-full min-h-400 flex-col gap-16 px-16 pt-24 pb-safe">
      <h2 class="text-center text-16 font-semibold">{tr('主播心愿')}</h2>
      {answer?.data && <Reward wish={answer.data} wishes={wishes} />}
      <h3 class="text-16 font-semibold">{tr('助TA达成心愿')}</h3>
      {answer?.isSuccess === false ? (
        <StatusView kind={failureKind(answer)} text={answer.errorMessage} onTap={wishes.loadOrToast} compact />
      ) : (
        <div class="grid grid-cols-3 gap-12">
          {answer?.data?.wishGifts.map((wish) => (
            <UserWish key={wish.sort} wish={wish} onHelp={() => wishes.help(wish)} />
          ))}
        </div>
      )}
      <ol class="list-decimal pl-16 text-12 leading-16 text-page/60">
        {RULES.map((rule) => (
          <li key={rule}>{tr(rule)}</li>
        ))}
      </ol>
    </section>
  )
}

/**
 * The status text appears under the name, and once more across the reward when the task is
 * completed. An empty `rewardIcon` falls back to the grey gift, which `??` would not do.
 */
const Reward = ({ wish: { user, wishTask }, wishes }: { wish: WishModel; wishes: UserWishController }) => (
  <div class="wish-card flex items-center gap-12 p-16">
    <UserAvatar user={user} size={48} scene="语音房头像点击" />
    <div class="min-w-0 flex-1 text-14">
      <p dir="auto" class="truncate font-semibold">
        {user.nickname}
      </p>
      <p class="text-page/50">{wishes.statusText}</p>
    </div>
    <span class="relative">
      <AppImage source={wishTask.rewardIcon || 'assets/icons/gift_gray_padding.png'} width={60} height={60} />
      {wishTask.status === 'completed' && (
        <b class="absolute inset-x-4 bottom-0 truncate rounded-8 bg-page/80 text-center text-10 font-semibold text-[#ffda35]">
          {wishes.statusText}
        </b>
      )}
    </span>
  </div>
)

/**
 * A fulfilled wish changes only the label: its button still works, so more can be given than was
 * wished for.
 */
const UserWish = ({ wish, onHelp }: { wish: WishGiftModel; onHelp: () => void }) => (
  <div class="wish-card flex flex-col items-center gap-4 p-8">
    <WishGiftLook gift={wish.gift} />
    <AppButton class="mt-auto min-h-32 w-full rounded-12 bg-page px-4 text-12 text-white" onTap={onHelp}>
      {wish.isFulfilled ? tr('赠送') : tr('帮Ta完成')}
    </AppButton>
    <WishProgress wish={wish} />
  </div>
)
