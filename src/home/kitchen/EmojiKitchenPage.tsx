/*
 * Draws the three steps of the emoji kitchen, picking, composing and matching, from the state of
 * one `EmojiKitchenController`. It keeps no state of its own: taps call the controller's methods,
 * and its reactive values decide what appears. Picks, grid and dish stay mounted through all the
 * steps, while the footer buttons and the search panel come and go with the status.
 */
import './kitchen.css'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr, trCount } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { CookingOverlay } from './CookingOverlay'
import { EmojiKitchenController } from './EmojiKitchenController'
import { EmojiTipsCarousel } from './EmojiTipsCarousel'
import { ingredients } from './emojiPairs'

export default screen(
  (page: Layer) => new EmojiKitchenController(page),
  (kitchen) => <EmojiKitchenPage kitchen={kitchen} />,
)

type Props = { kitchen: EmojiKitchenController }

/**
 * `inert` shuts the picks and the grid once picking is over, so the pair on show stays the one
 * that was cooked. The back button of the bar goes through `leave`, which asks first in the other
 * two steps.
 */
const EmojiKitchenPage = ({ kitchen }: Props) => {
  const { value: status } = kitchen.status
  return (
    <div class="kitchen" data-status={status}>
      <AppNavBar title={tr('Lumiq-表情厨房')} titleColor="#10101a" onBack={kitchen.leave} />
      <h2 class="pt-24 text-center text-16 font-semibold">
        {status === 'picking' ? tr('请选择 2 个代表你此刻心情的 emoji') : tr('我的状态')}
      </h2>
      <div class="kitchen-stage">
        <div class="kitchen-picks" inert={status !== 'picking'}>
          <Pick kitchen={kitchen} side="left" />
          <span class="kitchen-plus">+</span>
          <Pick kitchen={kitchen} side="right" />
        </div>
        <Grid kitchen={kitchen} />
        <Dish kitchen={kitchen} />
        <Matching kitchen={kitchen} />
      </div>
      <footer class="kitchen-foot">
        {status === 'picking' && (
          <AppButton class="kitchen-dice" label={tr('随机')} onTap={kitchen.rollDice}>
            <AppImage
              class={kitchen.isRolling.value ? 'is-rolling' : ''}
              source="assets/images/emoji_kitchen/dice.png"
              width={48}
              height={48}
            />
          </AppButton>
        )}
        {status !== 'matching' && <CookOrMatchButton kitchen={kitchen} />}
      </footer>
      {kitchen.isCooking.value && <CookingOverlay />}
    </div>
  )
}

/**
 * With the left side empty, the next emoji goes there, even if the right one is filled. Once the
 * left is filled the right stays next, so a further tap replaces the right emoji.
 */
function Pick({ kitchen, side }: Props & { side: 'left' | 'right' }) {
  const picked = kitchen[side].value
  /** The next tap on an emoji fills it. */
  const isNext = kitchen.status.value === 'picking' && (kitchen.left.value ? 'right' : 'left') === side
  return (
    <button
      type="button"
      class={`kitchen-pick ${isNext ? 'is-next' : ''}`}
      aria-label={picked ?? tr('请先选择表情')}
      onClick={() => kitchen.clearPick(side)}
    >
      {picked}
    </button>
  )
}

/**
 * A forbidden emoji is only dimmed and can still be tapped; `pickEmoji` makes the same check and
 * ignores it.
 */
const Grid = ({ kitchen }: Props) => (
  <div class="kitchen-grid scroll-area" inert={kitchen.status.value !== 'picking'}>
    {ingredients.map((one) => (
      <button
        key={one}
        type="button"
        style={{ opacity: kitchen.isExcluded(one) ? 0.1 : 1 }}
        onClick={() => kitchen.pickEmoji(one)}
      >
        {one}
      </button>
    ))}
  </div>
)

/** What was cooked, and what is said about it. */
const Dish = ({ kitchen }: Props) => {
  // Null until a dish has been cooked or a kept one is found, so picture and card start out empty.
  // Giving up a dish does not reset it.
  const result = kitchen.result.value
  return (
    <>
      <div class="kitchen-dish">
        <AppImage source={result?.emoji} width={100} height={100} fit="contain" />
      </div>
      <article class="kitchen-card">
        {result && <h3>{result.title}</h3>}
        <p class="scroll-area">{result?.content}</p>
      </article>
    </>
  )
}

/**
 * A failure replaces the search text and offers the way out. When the controller tries again by
 * itself, it clears the failure first, and the search text returns.
 */
function Matching({ kitchen }: Props) {
  if (kitchen.status.value !== 'matching') return null
  const { value: failure } = kitchen.matchFailure
  return (
    <section class="kitchen-matching">
      {failure ? (
        <>
          <p class="px-54">{failure}</p>
          <AppButton class="h-40 rounded-20 bg-accent px-24 font-semibold text-white" onTap={kitchen.close}>
            {tr('去首页')}
          </AppButton>
        </>
      ) : (
        <>
          <p>{tr('正在为你搜寻最合拍的人...')}</p>
          <EmojiTipsCarousel tips={kitchen.result.value?.matchTips ?? []} />
        </>
      )}
    </section>
  )
}

function CookOrMatchButton({ kitchen }: Props) {
  const isPicking = kitchen.status.value === 'picking'
  // Null means the price is unknown: the server's message shows if loading failed, else a spinner.
  // Zero is a known price and reads as free, so it must not be treated like null.
  const { value: cost } = kitchen.cost
  // Changes only the colour. A tap always reaches `cookOrMatch`, which answers a missing emoji
  // with a toast.
  const isReady = !isPicking || (cost !== null && kitchen.left.value && kitchen.right.value)
  return (
    <AppButton
      class={`h-48 w-full flex-col rounded-16 text-16 font-medium text-white ${isReady ? 'bg-accent' : 'bg-[#ffb988]'}`}
      onTap={kitchen.cookOrMatch}
      takesOneTap
    >
      {isPicking ? tr('立即生成') : tr('看看谁最合拍')}
      {isPicking && (
        <span class="max-w-full truncate px-16 text-10">
          {cost === null && (kitchen.costFailure.value ?? <Spinner size={12} />)}
          {cost === 0 && tr('本次免费')}
          {!!cost && trCount('本次消耗 # 钻石', cost)}
        </span>
      )}
    </AppButton>
  )
}
