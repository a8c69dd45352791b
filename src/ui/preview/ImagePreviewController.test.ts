/*
 * Plays touches to the preview's controller without any page: hold, then steps, then the release,
 * in the order in which fingers bring them. What counts afterwards is the index, the view that is
 * shown, or that the layer was closed. The releases here have speed 0, so distances and holding
 * times alone decide.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { Layer } from '../../core/layers'
import { type ImagePreviewArguments, ImagePreviewController } from './ImagePreviewController'

/**
 * A picture of ratio 1 is fitted to 400 × 400 here, so scale 2 covers the screen and 4 is the
 * limit.
 */
const STAGE = { width: 400, height: 800 }

function open(options: Partial<ImagePreviewArguments> = {}) {
  let isOpen = true
  // Disposes of the controller too, since onRelease asks after close() whether it is closed before
  // it goes on.
  const close = () => {
    isOpen = false
    preview.dispose()
  }
  const layer = { arguments: { images: ['a', 'b', 'c'], initialIndex: 1, ...options }, close }
  const preview = new ImagePreviewController(layer as unknown as Layer)
  // Hands over the computed page and view as what is drawn, as if no animation were under way.
  const touch = () => preview.hold({ stage: STAGE, ratio: 1, page: preview.page.value, shown: preview.shown.value })
  /** The fingers go through these points, from where they touched, and let go. */
  const swipe = (points: [x: number, y: number][], fingers = 1) => {
    touch()
    let [lastX, lastY] = [0, 0]
    for (const [x, y] of points) {
      // A step holds only the way since the last point; the controller adds the steps up again.
      preview.onStep({ dx: x - lastX, dy: y - lastY, zoom: 1, x, y }, fingers)
      ;[lastX, lastY] = [x, y]
    }
    preview.onRelease(0, 0)
  }
  const pinch = (zoom: number) => {
    touch()
    // Two fingers make it a zoom at the first step, however short the way.
    preview.onStep({ dx: 0, dy: 0, zoom, x: 0, y: 0 }, 2)
    preview.onRelease(0, 0)
  }
  const outcome = () => (isOpen ? preview.index.value : 'closed')
  return { preview, swipe, pinch, outcome }
}

// Every hold starts the wait for a long press; with fake timers it ends only when a test moves the
// clock.
beforeEach(() => void vi.useFakeTimers())

// A direction is decided beyond 30 pixels and then stays: after [0, 20] all is open, [0, 40]
// closes. The 25 of some rows is too short to decide, yet too far for a tap.
test.each<[string, [number, number][], number | 'closed']>([
  ['a tap closes', [], 'closed'],
  [
    '40 down closes',
    [
      [0, 20],
      [0, 40],
    ],
    'closed',
  ],
  ['25 down is too little', [[0, 25]], 1],
  [
    'what was pulled down closes wherever it is let go',
    [
      [0, 60],
      [80, -200],
    ],
    'closed',
  ],
  [
    'up does nothing, whatever follows',
    [
      [0, -40],
      [0, 90],
    ],
    1,
  ],
  ['31 to the left leads on', [[-31, 0]], 2],
  ['31 to the right leads back', [[31, 0]], 0],
  ['25 to the side is too little', [[25, 0]], 1],
  [
    'a swipe to the side never closes',
    [
      [-31, 0],
      [-40, 200],
    ],
    2,
  ],
])('%s', (_, points, expected) => {
  const { swipe, outcome, preview } = open()
  swipe(points)
  expect(outcome()).toBe(expected)
  preview.dispose()
})

test('two fingers that move down neither close nor turn', () => {
  const { swipe, outcome, preview } = open()
  swipe(
    [
      [0, 30],
      [0, 60],
    ],
    2,
  )
  expect(outcome()).toBe(1)
  preview.dispose()
})

test('a zoomed picture is moved as far as its edge, and only from there to the next', () => {
  const { preview, swipe, pinch, outcome } = open()
  pinch(2)
  swipe([[0, 60]])
  swipe([[-150, 0]])
  // At scale 2 the 150 pixels are 75 of the picture's own: its middle goes from 200 to 275, and
  // (200 - 275) * 2 is -150.
  expect([outcome(), preview.shown.value]).toEqual([1, { x: -150, y: 0, scale: 2 }])
  swipe([[-900, 0]])
  expect([outcome(), preview.shown.value.x]).toEqual([1, -200])
  // Already at the edge, so this swipe turns the page, and turning drops the zoom.
  swipe([[-40, 0]])
  expect([outcome(), preview.shown.value.scale]).toEqual([2, 1])
  pinch(100)
  expect(preview.shown.value.scale, 'twice what covers the screen').toBe(4)
  pinch(0.001)
  expect(preview.shown.value.scale).toBe(1)
  preview.dispose()
})

test('a picture longer than the screen begins at its top, is read downwards, and closes when it is pulled down from there', () => {
  const { preview, outcome } = open()
  const swipe = (dy: number) => {
    preview.hold({ stage: STAGE, ratio: 0.05, page: 1, shown: preview.shown.value })
    preview.onStep({ dx: 0, dy, zoom: 1, x: 0, y: 0 }, 1)
    preview.onRelease(0, 0)
  }
  preview.showLongFromTop(STAGE, 0.5)
  // No change: 0.5 * 1.5 is more than the stage's own ratio of 0.5, so this picture is not long
  // enough.
  expect(preview.shown.value.scale).toBe(1)
  preview.showLongFromTop(STAGE, 0.05) // 400 × 8000
  // Fitted whole it is 40 × 800, and scale 10 fills the width. The view's middle is then at 40 of
  // 800, which gives (400 - 40) * 10 = 3600.
  expect(preview.shown.value).toEqual({ x: 0, y: 3600, scale: 10 })
  swipe(-500)
  expect(preview.shown.value.y).toBe(3100)
  swipe(-9000)
  expect([preview.shown.value.y, outcome()]).toEqual([-3600, 1])
  // It starts at the bottom, so even this long pull only scrolls; closing needs a pull that begins
  // at the top.
  swipe(9000)
  expect([preview.shown.value.y, outcome()], 'back to its top').toEqual([3600, 1])
  swipe(25)
  expect(outcome()).toBe(1)
  swipe(40)
  expect(outcome()).toBe('closed')
  preview.dispose()
})

test('a long press asks for the picture in front and is no tap', () => {
  const pressed: number[] = []
  const { preview, outcome } = open({ onLongPress: (index) => pressed.push(index) })
  preview.hold({ stage: STAGE, ratio: 1, page: 1, shown: preview.shown.value })
  vi.advanceTimersByTime(500)
  preview.onRelease(0, 0)
  expect([pressed, outcome()]).toEqual([[1], 1])
  // On a busy page the finger lifts before the timer runs.
  preview.hold({ stage: STAGE, ratio: 1, page: 1, shown: preview.shown.value })
  // The clock stands still, so the 600 ms passed here are what makes it a long press.
  preview.onRelease(0, 0, 600)
  expect([pressed, outcome()]).toEqual([[1, 1], 1])
  preview.dispose()
})

test('opened without pictures, as by a link, it stands empty', () => {
  // The range for the index is 0 to -1 without pictures, and it must still come out as 0.
  const preview = new ImagePreviewController({ arguments: undefined } as unknown as Layer)
  expect([preview.options.images, preview.index.value]).toEqual([[], 0])
  preview.dispose()
})
