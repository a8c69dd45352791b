/*
 * Draws the preview's pictures in a row and ties them to the controller. Touches, wheel and keys
 * go to the controller; its computed page, shown and pulled come back through effects that write
 * styles straight to the elements. Two glides smooth the row's position and the front picture's
 * zoom, and what they have drawn last is where the next touch begins. The component itself only
 * decides which pictures are mounted.
 */
import { useLayoutEffect, useRef } from 'preact/hooks'
import { effect, untracked } from '../../core/reactive'
import { tr } from '../../core/translations'
import { AppImage } from '../picture/AppImage'
import { followFingers } from '../picture/followFingers'
import { Glide } from '../picture/Glide'
import type { PictureView } from '../picture/pictureView'
import { Spinner } from '../Spinner'
import { flyHome, flyOut, heroOf } from './flight'
import type { ImagePreviewController } from './ImagePreviewController'

/**
 * The order matters: moved first and scaled second, the x and y stay pixels of the screen at any
 * zoom.
 */
const css = ({ x, y, scale }: PictureView) => `translate(${x}px, ${y}px) scale(${scale})`

/**
 * Other keys give undefined, which the key listener tells apart from a turn.
 */
const TURNS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowRight: 1 }

// `load` events do not bubble: only a capturing listener hears them.
function listen(target: HTMLElement | Window, name: string, run: (event: any) => void) {
  // The capture flag must be the same when removing, or the listener would stay.
  target.addEventListener(name, run, true)
  return () => target.removeEventListener(name, run, true)
}

/** The pictures side by side. Fingers move them without drawing them again. */
export function PreviewStage({ preview }: { preview: ImagePreviewController }) {
  const stage = useRef<HTMLDivElement>(null)
  const row = useRef<HTMLDivElement>(null)

  // Before the first frame: otherwise the picture shows in its place first, and then flies there.
  useLayoutEffect(() => {
    // Elements kept here: a glide may still run when the refs are already empty.
    const [whole, pictures] = [stage.current!, row.current!]
    // Works by position because every picture has its wrapper in the row, even while that is
    // empty. Undefined when there are no pictures.
    const pictureAt = (index: number) => pictures.children[index] as HTMLElement | undefined
    const page = new Glide<{ at: number }>(({ at }) => {
      // The row is as wide as the stage, so position 1.5 becomes -150%: half of the second picture
      // and half of the third.
      pictures.style.transform = `translateX(${-at * 100}%)`
    })
    const view = new Glide<PictureView>((now) => {
      const picture = pictureAt(preview.index.peek())
      if (picture) picture.style.transform = css(now)
    })
    // Matches no index, so the first run jumps to its view in place of gliding.
    let front = -1

    const stageSize = () => ({ width: whole.clientWidth, height: whole.clientHeight })
    const ratioInFront = () => {
      const image = pictureAt(preview.index.peek())?.querySelector('img')
      // Until the picture has loaded, the stage's own ratio stands in, which never counts as long.
      return image?.naturalWidth ? image.naturalWidth / image.naturalHeight : whole.clientWidth / whole.clientHeight
    }
    // Passes what is drawn now, not the goal: caught at 1.4 on the way to 2, the row stays at 1.4
    // under the finger. Both glides have numbers by then, as their effects come first in the list
    // below.
    const hold = () => preview.hold({ stage: stageSize(), ratio: ratioInFront(), page: page.now!.at, shown: view.now! })
    const showLongFromTop = () => preview.showLongFromTop(stageSize(), ratioInFront())
    const fly = () => {
      // Read with value, so the flight runs at the start and again on leaving; the index is only
      // peeked at, so turning starts none.
      const isLeaving = preview.isLeaving.value
      const [hero, picture] = [heroOf(preview.hero), pictureAt(preview.index.peek())]
      if (!hero || !picture) return
      if (isLeaving) flyHome(whole, hero, ratioInFront(), view.now!)
      else flyOut(whole, picture, hero)
    }
    const ends = [
      effect(() => page[preview.gesture.value === 'paging' ? 'jump' : 'go']({ at: preview.page.value })),
      effect(() => {
        // A glide to a new picture would begin with the numbers of the one before. While zooming,
        // a glide would lag behind the fingers.
        const isNew = front !== preview.index.value
        front = preview.index.value
        view[isNew || preview.gesture.value === 'zooming' ? 'jump' : 'go'](preview.shown.value)
      }),
      effect(() => {
        whole.style.transform = css(preview.pulled.value)
        // The scale serves as opacity too: pulled down 100 pixels, both are 1 - (80 + 10) / 500 =
        // 0.82.
        whole.style.opacity = String(preview.pulled.value.scale)
      }),
      effect(fly),
      effect(() => {
        // Also for a picture that is turned back to: it loads only once.
        if (preview.index.value >= 0) untracked(showLongFromTop)
      }),
      listen(pictures, 'load', showLongFromTop),
      followFingers(whole, {
        onHold: hold,
        onStep: (step, fingers) => {
          // The wheel brings no onHold, so each of its steps begins a gesture of its own from what
          // is drawn.
          if (fingers === 0) hold()
          preview.onStep(step, fingers)
        },
        onRelease: preview.onRelease,
      }),
      listen(window, 'keydown', (event: KeyboardEvent) => {
        const by = TURNS[event.key]
        // Keys are heard on the window, so a stage inside something inert must ignore them itself.
        if (whole.closest('[inert]') || (!by && event.key !== 'Escape')) return
        event.preventDefault()
        if (by) preview.turn(by)
        else preview.close()
      }),
      () => page.dispose(),
      () => view.dispose(),
    ]
    return () => {
      // The effects end before the glides, so none can start a frame again after its glide was
      // stopped.
      for (const end of ends) end()
    }
  }, [preview])

  // Only this picture and its neighbours are mounted: at index 4 those at 3, 4 and 5.
  const index = preview.index.value
  return (
    <div
      ref={stage}
      class="absolute inset-0 touch-none overflow-hidden"
      onContextMenu={(event) => event.preventDefault()}
    >
      <div ref={row} class="size-full will-change-transform">
        {preview.options.images.map((source, at) => (
          <div
            key={at}
            class="absolute inset-0 grid grid-rows-[100%] place-items-center text-14 text-muted"
            style={{ left: `${at * 100}%`, right: `${at * -100}%` }}
          >
            {Math.abs(at - index) <= 1 && (
              <AppImage
                source={source}
                fit="contain"
                noThumbnail
                class="size-full"
                placeholder={<Spinner />}
                errorView={tr('加载失败')}
              />
            )}
          </div>
        ))}
      </div>
    </div>
  )
}
