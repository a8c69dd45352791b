/*
 * Connects the crop controller to the elements on the screen. The loaded image reports its size,
 * after which an effect passes each new `drawn` value to a `Glide`, which writes the styles
 * directly. Fingers go the other way, into the controller, and so come back through `drawn`. One
 * layout effect sets up all of this and takes it down again.
 */
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks'
import { effect } from '../../core/reactive'
import { tr } from '../../core/translations'
import { followFingers } from '../../ui/picture/followFingers'
import { Glide } from '../../ui/picture/Glide'
import { showToast } from '../../ui/toast'
import type { CropController } from './CropController'

/**
 * Kept free on both sides: a stage 348 pixels wide leaves 300 for the frame.
 */
const MARGIN = 24

/** The picture under a frame that stays in the middle. */
export function CropStage({ crop }: { crop: CropController }) {
  const stage = useRef<HTMLDivElement>(null)
  const picture = useRef<HTMLImageElement>(null)
  const frame = useRef<HTMLDivElement>(null)
  // Made while rendering, so that the image has its source from the start. The layout effect's
  // cleanup revokes it.
  const address = useMemo(() => URL.createObjectURL(crop.page.arguments), [crop])

  const available = () => ({
    width: stage.current!.clientWidth - 2 * MARGIN,
    height: stage.current!.clientHeight - 2 * MARGIN,
  })
  const onLoad = () => {
    // The natural size is that of the picture itself, whatever the styles do to the element.
    const { naturalWidth, naturalHeight } = picture.current!
    crop.onImageLoaded({ width: naturalWidth, height: naturalHeight }, available())
  }

  // A layout effect ends together with its elements: the observer would otherwise run on without them.
  useLayoutEffect(() => {
    const [shown, cut] = [picture.current!, frame.current!]
    const glide = new Glide<CropController['drawn']['value']>(({ width, height, x, y, scale }) => {
      cut.style.cssText = `width: ${width}px; height: ${height}px`
      // The image's top left corner starts in the middle of the stage, so this shift brings the
      // point x, y there: for x = 2000 at scale 0.1 it is -200 pixels. The translation stands
      // first because after `scale` it would be scaled too.
      shown.style.transform = `translate(${-x * scale}px, ${-y * scale}px) scale(${scale})`
    })
    // An observer also reports once when it starts. Before the image has loaded there is no real
    // picture size to fit, so that report is passed over.
    const turning = new ResizeObserver(() => crop.finish.peek() && crop.resize(available()))
    turning.observe(stage.current!)
    const ends = [
      () => turning.disconnect(),
      effect(() => {
        // Before loading only `finish` is read, and its change starts the drawing. Held, the
        // picture must jump, or it would lag behind the fingers.
        if (crop.finish.value) glide[crop.isHeld.value ? 'jump' : 'go'](crop.drawn.value)
      }),
      followFingers(stage.current!, {
        // Hands over what is on the screen at this moment, so that a touch during a glide stops
        // the picture there instead of at the glide's end.
        onHold: () => glide.now && crop.hold(glide.now),
        onStep: crop.onStep,
        onRelease: crop.onRelease,
      }),
      () => glide.dispose(),
      () => URL.revokeObjectURL(address),
    ]
    return () => {
      for (const end of ends) end()
    }
  }, [crop, address])

  return (
    <div ref={stage} class="relative min-h-0 flex-1 touch-none overflow-hidden">
      <img
        ref={picture}
        class="absolute top-1/2 left-1/2 max-w-none origin-top-left will-change-transform"
        src={address}
        alt=""
        draggable={false}
        onLoad={onLoad}
        onError={() => showToast(tr('加载失败'))}
      />
      <div
        ref={frame}
        class="pointer-events-none absolute inset-0 m-auto border border-white shadow-[0_0_0_9999px_#10101acc]"
      >
        <Thirds crop={crop} />
      </div>
    </div>
  )
}

/** Lines that help to place the picture while it is moved. */
const Thirds = ({ crop }: { crop: CropController }) => (
  <div class={`size-full transition-opacity ${crop.isHeld.value ? '' : 'opacity-0'}`}>
    <div class="absolute inset-y-0 left-1/3 w-1/3 border-x border-white/40" />
    <div class="absolute inset-x-0 top-1/3 h-1/3 border-y border-white/40" />
  </div>
)
