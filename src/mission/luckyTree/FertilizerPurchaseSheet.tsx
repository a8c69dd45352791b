/*
 * Sells water drops for the lucky tree in a bottom sheet, each with a pack of fertiliser.
 * `FertilizerPurchase` holds the chosen amount and the switch for automatic buying, and works on
 * the `LuckyTreeController` that the sheet was opened with. A purchase first updates the balance
 * and the game, through `showBought`, and only then the sheet itself. That order lets a purchase
 * count even when the sheet was closed before the answer came.
 */
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import type { Layer } from '../../core/layers'
import { ofAccount } from '../../core/ofAccount'
import { reactive } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { FertilizerPurchaseResult } from '../../models/luckyTree'
import { TOO_FEW_DIAMONDS } from '../../models/payment'
import type { ApiResponse } from '../../net/ApiResponse'
import { whenDone } from '../../net/whenDone'
import { AppButton, ImageButton, MainButton } from '../../ui/AppButton'
import { Diamond } from '../../ui/Diamond'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { showLoading } from '../../ui/loading'
import { AppImage } from '../../ui/picture/AppImage'
import { showToast } from '../../ui/toast'
import { refreshDiamondBalance } from '../../wallet/refreshDiamondBalance'
import { showTopupSheet } from '../../wallet/topup/showTopupSheet'
import { updateDiamondBalance } from '../../wallet/updateDiamondBalance'
import type { LuckyTreeController } from './LuckyTreeController'
import { buyFertilizer } from './luckyTreeApi'

/** Each drop of water that is bought brings one pack of fertiliser. */
interface FertilizerOption {
  drops: number
  diamonds: number
}

/**
 * A drop costs 20 diamonds in every option, so 10 cost 200. The selection is compared by identity,
 * so it has to be one of these objects and not a copy.
 */
const OPTIONS: readonly FertilizerOption[] = [
  { drops: 1, diamonds: 20 },
  { drops: 10, diamonds: 200 },
  { drops: 100, diamonds: 2000 },
]

/**
 * The key under which the switch is stored; under another name, choices made so far would no
 * longer be found.
 */
const AUTO = 'Fertilizer_auto_purchase'

class FertilizerPurchase extends Controller {
  /**
   * The middle option, 10 drops, is chosen at first.
   */
  readonly selected = reactive(OPTIONS[1]!)
  /**
   * Off until it has been switched on. Reading and writing both pass `ofAccount()`, and have to go
   * on doing so alike.
   */
  readonly isAutomatic = reactive(LocalStore.get(AUTO, ofAccount()) ?? false)
  /**
   * Reads `sheet` from the constructor's parameter, so that has to be assigned before the fields
   * are initialised.
   */
  private game = this.sheet.arguments

  constructor(private sheet: Layer<LuckyTreeController>) {
    super()
    trackEvent('lucky_tree_manure_purchase_page')
    // Not awaited: the sheet opens with the balance at hand, and the header follows when a new one
    // arrives.
    void refreshDiamondBalance()
  }

  close = () => this.sheet.close()

  /**
   * Stored at once, whether or not anything is bought; `buy` itself does not look at it.
   */
  toggleAutomatic = () => {
    this.isAutomatic.value = !this.isAutomatic.peek()
    LocalStore.put(AUTO, this.isAutomatic.peek(), ofAccount())
  }

  buy = async () => {
    trackEvent('lucky_tree_manure_purchase_click')
    // The amount is read when the request is made, so choosing another option while it runs does
    // not change the purchase.
    const request = () => buyFertilizer(this.selected.peek().drops, this.game.roomId)
    // Who has closed the sheet meanwhile has bought them all the same.
    const answer = await showLoading(() => whenDone(request(), this.showBought), this)
    // From here on it is about the sheet alone; `showBought` is handed to `whenDone` and does not
    // depend on this line. Without the return, a closed sheet would still bring up a message or
    // the top-up sheet.
    if (this.isClosed) return
    if (answer.isSuccess) return this.close()
    showToast(answer.errorMessage)
    // The sheet stays open below the top-up, so the same choice can be bought afterwards.
    if (answer.code === TOO_FEW_DIAMONDS) void showTopupSheet()
  }

  /**
   * Runs for a closed sheet too, so it touches only the balance and the game, nothing of the
   * sheet. Without a result neither is changed.
   */
  private showBought = (bought: FertilizerPurchaseResult | null, answer: ApiResponse<FertilizerPurchaseResult>) => {
    if (!bought) return
    // The answer is passed on with its data narrowed to the balance, as `updateDiamondBalance`
    // takes a whole response and not a bare number.
    updateDiamondBalance(answer.map(({ diamondBalance }) => diamondBalance))
    // The count is the one the server gave, not the old one plus the drops bought, so it cannot
    // drift from the server's.
    this.game.setFertilizer(bought.fertilizerNum)
  }
}

export default screen(
  (sheet: Layer<LuckyTreeController>) => new FertilizerPurchase(sheet),
  (purchase) => <FertilizerPurchaseSheet purchase={purchase} />,
)

/**
 * Reading `selected.value` and `isAutomatic.value` while drawing ties the sheet to them, whereas
 * the controller uses `peek` in its handlers. The balance button carries a label with both the
 * number and the word for topping up, because its picture alone would not say what a tap does.
 */
const FertilizerPurchaseSheet = ({ purchase }: { purchase: FertilizerPurchase }) => (
  <BottomSheetFrame background="var(--color-sheet)">
    <header class="grid grid-cols-[1fr_auto_1fr] items-center gap-8 px-12 pt-8">
      <AppButton
        class="h-28 gap-4 justify-self-start rounded-14 bg-white/8 px-8"
        label={`${find('UserStore').diamonds} ${tr('充值')}`}
        onTap={() => showTopupSheet()}
      >
        <Diamond size={16} />
        <span class="font-number text-13 font-medium" data-name="balance">
          {find('UserStore').diamonds}
        </span>
        <AppImage source="assets/images/mine/money_add.png" width={14} height={14} />
      </AppButton>
      <h2 class="text-center text-16 font-semibold">{tr('获取水滴')}</h2>
      <ImageButton
        class="size-40 justify-self-end"
        imageSize={16}
        source="assets/icons/white_close.png"
        label={tr('关闭')}
        onTap={purchase.close}
      />
    </header>
    <p class="mt-8 px-20 text-center text-12 text-white/60">{tr('购买一个水滴，即可获赠1包肥料哦～')}</p>
    <div class="flex gap-10 px-20 py-20" role="radiogroup" aria-label={tr('获取水滴')}>
      {OPTIONS.map((option) => (
        <Option
          key={option.drops}
          option={option}
          isSelected={option === purchase.selected.value}
          onTap={() => (purchase.selected.value = option)}
        />
      ))}
    </div>
    <div class="px-20">
      <MainButton class="w-full" onTap={purchase.buy}>
        {tr('购买水滴')}
      </MainButton>
    </div>
    <button
      type="button"
      role="checkbox"
      aria-checked={purchase.isAutomatic.value}
      class="app-button mx-auto my-6 flex min-h-40 gap-6 px-20 text-12 text-white/70"
      onClick={purchase.toggleAutomatic}
    >
      <AppImage
        class="shrink-0"
        source={`assets/icons/login_${purchase.isAutomatic.value ? 'checked' : 'uncheck'}.png`}
        width={16}
        height={16}
      />
      {tr('点击施肥时若肥料不足则自动购买水滴')}
    </button>
  </BottomSheetFrame>
)

interface OptionProps {
  option: FertilizerOption
  isSelected: boolean
  onTap: () => void
}

/**
 * Behaves as one radio button of the group, so `aria-checked` has to follow the same flag as the
 * colours. The number of packs is the number of drops: 10 drops read '赠10包肥料'.
 */
const Option = ({ option: { drops, diamonds }, isSelected, onTap }: OptionProps) => (
  <button
    type="button"
    role="radio"
    aria-checked={isSelected}
    class={`app-button min-w-0 flex-1 flex-col rounded-16 border-[1.5px] px-4 pt-14 pb-10 ${isSelected ? 'border-accent bg-accent/12' : 'border-white/8 bg-white/4 text-white/60'}`}
    onClick={onTap}
  >
    <AppImage source="assets/images/room/luck_tree/water.png" width={52} height={52} />
    <span class={`mt-4 font-number text-16 font-semibold ${isSelected ? 'text-accent' : ''}`}>×{drops}</span>
    <span class="mt-4 flex items-center gap-3 font-number text-13">
      <Diamond size={13} />
      {diamonds}
    </span>
    <span class="mt-8 text-11 text-white/60">{tr('赠#包肥料').replace('#', String(drops))}</span>
  </button>
)
