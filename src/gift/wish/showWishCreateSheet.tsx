/*
 * Lets the person pick a gift and a number, and creates a wish from them at the place given by
 * `sort`. The form's controller holds the choice in signals that the view reads and writes. On
 * confirming, `submit` checks them and hands over to `createWish` of the shared `WishController`,
 * which shows its own messages. The sheet closes only when the wish was created, so after a
 * refusal the choice is still there to change.
 */
import './wish.css'
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { GiftInfoModel } from '../../models/gift'
import { AppButton, MainButton } from '../../ui/AppButton'
import { TextField } from '../../ui/input/TextField'
import { LoadableView } from '../../ui/LoadableView'
import { openSheet } from '../../ui/layers/open'
import { Spinner } from '../../ui/Spinner'
import { showToast } from '../../ui/toast'
import type { WishController } from './WishController'
import { WishGiftLook } from './wishLooks'

export const showWishCreateSheet = (wishes: WishController, sort: number) =>
  openSheet('add_wish', wishCreate, { wishes, sort })

const COUNTS = [1, 5, 10, 52, 99, 520, 999, 1314]
/**
 * The placeholder and the toast spell this number out, so they have to change with it. The largest
 * preset, 1314, must stay within it too.
 */
const MAX_COUNT = 1500

/** Whether the field takes this text; otherwise it keeps what it has. */
const isAllowedCount = (text: string) => /^(0|[1-9]\d*)?$/.test(text) && Number(text) <= MAX_COUNT

interface Input {
  wishes: WishController
  sort: number
}

/** Adds a wish at one of the six places: which gift, and how many. */
class WishCreateController extends Controller {
  readonly gift = reactive<GiftInfoModel | null>(null)
  /**
   * Kept as text because the field may be empty while somebody types. `isAllowedCount` lets '' and
   * '0' pass, but refuses '05' for its leading zero and '1501' for its size.
   */
  readonly count = reactive('')
  readonly isSending = reactive(false)

  constructor(readonly sheet: Layer<Input>) {
    super()
  }

  submit = async () => {
    const { wishes, sort } = this.sheet.arguments
    // An empty text becomes 0 here, so the check for `count <= 0` catches both a missing number
    // and a typed zero.
    const [gift, count] = [this.gift.peek(), Number(this.count.peek())]
    if (!gift) return showToast(tr('请选择心愿礼物'))
    if (count <= 0) return showToast(tr('请选择礼物数量'))
    if (count > MAX_COUNT) return showToast(tr('数量不能超过1500'))
    // Set before the request starts: while it is true the button has no tap handler, so a second
    // tap cannot send the wish twice.
    this.isSending.value = true
    const isDone = await wishes.createWish(gift, sort, count)
    // Reset after a refusal as well, or the button would stay dead in the sheet that remains open.
    this.isSending.value = false
    if (isDone) this.sheet.close()
  }
}

const wishCreate = atHand(
  screen(
    (sheet: Layer<Input>) => new WishCreateController(sheet),
    (form) => <WishCreateSheet form={form} />,
  ),
)

/**
 * Presets and field share one text. Presets compare as numbers, so typing 52 also marks the button
 * 52. For a text that is not allowed, `shape` returns the current one, and the field stays as it
 * was.
 */
const WishCreateSheet = ({ form }: { form: WishCreateController }) => (
  <section class="wish-sheet scroll-area flex max-h-full flex-col gap-12 px-16 pt-24 pb-safe">
    <h2 class="text-center text-16 font-semibold">{tr('添加我的心愿任务')}</h2>
    <h3 class="text-14 font-medium">{tr('选择心愿礼物')}</h3>
    <div class="flex min-h-208 shrink-0 flex-col justify-center">
      <LoadableView of={form.sheet.arguments.wishes.place.gifts()} imageSize={72} compact>
        {(gifts) => (
          <div class="grid grid-cols-4 gap-8">
            {gifts.map((gift) => (
              <AppButton
                key={gift.id}
                class={`wish-card flex-col gap-2 border-2 py-6 ${form.gift.value?.id === gift.id ? 'border-page' : 'border-transparent'}`}
                onTap={() => {
                  // The whole gift is kept, but the border compares ids, so the mark does not
                  // depend on the list holding the same object.
                  form.gift.value = gift
                }}
              >
                <WishGiftLook gift={gift} size={48} />
              </AppButton>
            ))}
          </div>
        )}
      </LoadableView>
    </div>
    <h3 class="text-14 font-medium">{tr('选择礼物数量')}</h3>
    <div class="grid grid-cols-4 gap-8">
      {COUNTS.map((count) => (
        <AppButton
          key={count}
          class={`wish-card h-40 border font-number text-16 ${Number(form.count.value) === count ? 'border-page' : 'border-transparent'}`}
          onTap={() => {
            form.count.value = String(count)
          }}
        >
          {count}
        </AppButton>
      ))}
    </div>
    <TextField
      class="wish-card h-40 shrink-0 text-center font-number text-14"
      inputMode="numeric"
      placeholder={tr('输入数量（不超过1500）')}
      value={form.count}
      shape={(text) => (isAllowedCount(text) ? text : form.count.peek())}
    />
    <MainButton
      class={`bg-page! ${form.isSending.value ? 'opacity-50' : ''}`}
      onTap={form.isSending.value ? null : form.submit}
    >
      {form.isSending.value ? <Spinner size={20} /> : tr('确定')}
    </MainButton>
  </section>
)
