/*
 * Draws the matching dialog from the values of a FateMatchingController, which owns the timing,
 * the draw and the people. Its `step` uncovers the title, the card and the buttons in turn, its
 * `draws` restarts the opening animation, and its `hops` makes the places jump. Parts whose turn
 * has not come stay mounted under a hidden class. Taps go back to the controller, and a new draw
 * sets `step` to 'start' again.
 */
import './fate.css'
import { useEffect, useRef } from 'preact/hooks'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { FateMatchingUserModel } from '../../models/meet'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { CANDIDATES, FateMatchingController } from './FateMatchingController'

export default screen(
  (dialog: Layer) => new FateMatchingController(dialog),
  (fate) => <FateMatchingDialog fate={fate} />,
)

function FateMatchingDialog({ fate }: { fate: FateMatchingController }) {
  const { value: step } = fate.step
  // The card has to stay visible in the step after its own, so both are named. The title needs
  // only "not 'start'", as it stays for all later steps.
  const isCardShown = step === 'card' || step === 'buttons'
  // In the opening part, `draws` is the key: a new number makes Preact build those elements anew,
  // which starts their CSS animations from the beginning.
  return (
    <section class="fate-matching">
      <div key={fate.draws.value} class="fate-start" aria-hidden="true">
        <i />
        <i />
        <i />
        <AppImage source="assets/images/home/fate_matching_love_icon.png" width={96} height={96} />
      </div>
      <h2 class={`fate-title ${step === 'start' ? 'is-hidden' : ''}`}>{tr('缘分速配')}</h2>
      <div class={`fate-places ${isCardShown ? '' : 'is-hidden'}`}>
        {Array.from({ length: CANDIDATES }, (_, index) => (
          <CandidatePlace key={index} fate={fate} index={index} />
        ))}
        {fate.failure.value !== null && <p class="fate-failure">{fate.failure.value}</p>}
      </div>
      <div class={`fate-buttons ${step === 'buttons' ? '' : 'is-hidden'}`}>
        <AppButton
          class="h-52 w-scaled-236 gap-6 rounded-26 bg-linear-to-r from-[#ffe27a] to-[#ffb15c] text-16 font-semibold text-page"
          onTap={fate.drawAgain}
        >
          <AppImage source="assets/icons/random.png" width={20} height={20} color="#10101a" />
          {tr('换一换')}
        </AppButton>
        <ImageButton
          source="assets/icons/close_circular_translucent.png"
          imageSize={40}
          label={tr('关闭')}
          onTap={fate.close}
        />
      </div>
    </section>
  )
}

/** Somebody's place on the card. It hops when the card is shown, each a little after the one before. */
function CandidatePlace({ fate, index }: { fate: FateMatchingController; index: number }) {
  const box = useRef<HTMLDivElement>(null)
  // Undefined while the draw is under way, or if it brought fewer people than there are places;
  // the place then shows an empty face.
  const user = fate.candidates.value[index]
  const { value: hops } = fate.hops
  // Only a new hop count runs this, not the arrival of a person: somebody who comes after the
  // count went up does not hop for it. A count of 0 means that no hop was asked for yet.
  useEffect(() => {
    // The places start 0, 150 and 300 ms after the count changes.
    if (hops > 0 && user) hop(box.current!, 150 * index)
  }, [hops])
  return (
    <div ref={box} class="fate-place">
      {user ? (
        <Candidate fate={fate} user={user} percentage={fate.percentages.value[index] ?? 80} />
      ) : (
        <>
          <span class="fate-face" />
          <p class="truncate pt-6 text-12">{fate.isDrawing.value && tr('正在匹配...')}</p>
        </>
      )}
    </div>
  )
}

const Candidate = ({
  fate,
  user,
  percentage,
}: {
  fate: FateMatchingController
  user: FateMatchingUserModel
  /**
   * Picked at random by the controller, from 80 to 97, anew for each draw.
   */
  percentage: number
}) => (
  <>
    <span class="fate-badge">
      <AppImage
        class="absolute inset-0"
        source="assets/images/home/fate_matching_love_icon.png"
        width={40}
        height={40}
      />
      <b>{percentage}%</b>
    </span>
    <span class="fate-face">
      <AppImage class="size-full!" source={user.avatar} width={80} height={80} />
    </span>
    <p dir="auto" class="max-w-full truncate py-6 text-12">
      {user.name}
    </p>
    <AppButton class="h-24 w-full rounded-12 bg-accent text-12 font-semibold text-white" onTap={() => fate.greet(user)}>
      {tr('打招呼')}
    </AppButton>
  </>
)

/**
 * The place rises by 12 pixels and returns within 400 ms. Its badge grows from 0.85 to full size
 * by about 264 ms, jumps to 1.15 just after, and settles back to 1. Both share one timing, so the
 * delay moves them together.
 */
function hop(place: HTMLElement, delay: number) {
  const timing = { duration: 400, delay }
  place.animate({ transform: ['none', 'translateY(-12px)', 'none'], easing: 'ease-in-out' }, timing)
  place
    .querySelector('.fate-badge')
    ?.animate([{ scale: 0.85 }, { scale: 1, offset: 0.66 }, { scale: 1.15, offset: 0.67 }, { scale: 1 }], timing)
}
