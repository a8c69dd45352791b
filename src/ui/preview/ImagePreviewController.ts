import { Controller } from '../../core/Controller'
import { clamp } from '../../core/clamp'
import type { Layer } from '../../core/layers'
import { logDebug, logError } from '../../core/log'
import { batch, computed, reactive } from '../../core/reactive'
import type { Size } from '../../platform/drawJpeg'
import { HELD_MS, SLOP } from '../followFinger'
import type { FingerStep } from '../picture/followFingers'
import { GLIDE_MS } from '../picture/Glide'
import { fitInside, followStep, interpolate, keepInFrame, type PictureView } from '../picture/pictureView'

/** Pictures over the whole screen: turns from one to the next, zooms, and closes when they are pulled down. */
export class ImagePreviewController extends Controller {
  readonly options: ImagePreviewArguments
  readonly index = reactive(0)
  readonly gesture = reactive<Gesture>('none')
  readonly isLeaving = reactive(false)
  /** How far the fingers have moved since the first one touched. */
  private readonly offset = reactive({ x: 0, y: 0 })
  /** Null: the picture is fitted whole. Its own pixels are those of the screen then. */
  private readonly view = reactive<PictureView | null>(null)
  private stage: Size = { width: 1, height: 1 }
  /** The size of the picture in front when it is fitted whole. */
  private picture = this.stage
  private pageOffset = 0
  /** The picture that is pulled down follows the finger sideways as well. */
  private isFree = false
  private wasLongPress = false
  private stopWaiting = () => {}

  /** The position in the row of pictures: 1.5 is half-way from the second to the third. */
  readonly page = computed(() => {
    const [index, { x, y }, gesture] = [this.index.value, this.offset.value, this.gesture.value]
    const isPulled = gesture === 'paging' || (gesture === 'undecided' && !this.view.value && Math.abs(x) >= Math.abs(y))
    if (!isPulled) return index
    const at = index + this.pageOffset - x / this.stage.width
    const inside = clamp(at, 0, this.options.images.length - 1)
    return inside + (at - inside) * SLACK
  })

  /** How the picture in front is moved and zoomed, in pixels of the screen. */
  readonly shown = computed(() => {
    const view = this.view.value
    if (!view) return AT_REST
    const { x, y, scale } =
      this.gesture.value === 'zooming' ? interpolate(this.keepOnStage(view), view, SLACK) : this.keepOnStage(view)
    return { x: (this.picture.width / 2 - x) * scale, y: (this.picture.height / 2 - y) * scale, scale }
  })

  /** How the whole stage follows the finger that pulls it down to close it. */
  readonly pulled = computed(() => {
    const { x, y } = this.offset.value
    if (this.gesture.value !== 'closing') return AT_REST
    const far = this.isFree ? Math.hypot(x, y) : y
    return { x: this.isFree ? x : 0, y, scale: clamp(1 - (0.8 * far + far ** 2 / 1000) / 500, 0.3, 1) }
  })

  constructor(private layer: Layer) {
    super()
    const options = layer.arguments as ImagePreviewArguments | undefined
    const isReadable = Array.isArray(options?.images)
    if (!isReadable) logError(`图片预览参数错误: ${typeof options}`)
    this.options = isReadable ? options! : { images: [] }
    this.own(() => void (this.isLeaving.value = true))
    this.index.value = clamp(this.options.initialIndex ?? 0, 0, this.options.images.length - 1)
  }

  close = () => this.layer.close()

  /** The tag of the picture in front. */
  get hero() {
    return this.options.heroTags?.[this.index.peek()]
  }

  /** Call once a picture has loaded or comes to the front: one much longer than the screen is shown from its top. */
  showLongFromTop(stage: Size, ratio: number) {
    if (this.view.peek() || this.gesture.peek() !== 'none' || ratio * LONG_RATIO > stage.width / stage.height) return
    this.stage = stage
    this.picture = fitInside(stage, ratio)
    const scale = stage.width / this.picture.width
    this.view.value = { x: this.picture.width / 2, y: stage.height / scale / 2, scale }
  }

  hold({ stage, ratio, page, shown }: Touched) {
    this.stage = stage
    this.picture = fitInside(stage, ratio)
    this.pageOffset = page - this.index.peek()
    this.isFree = false
    this.wasLongPress = false
    batch(() => {
      this.offset.value = { x: 0, y: 0 }
      this.gesture.value = 'undecided'
      if (this.view.peek()) this.view.value = this.viewOf(shown)
    })
    this.stopWaiting()
    this.stopWaiting = this.later(HELD_MS, this.longPress)
  }

  onStep = (step: FingerStep, fingers: number) =>
    batch(() => {
      const before = this.offset.peek()
      const offset = { x: before.x + step.dx, y: before.y + step.dy }
      if (this.gesture.peek() === 'undecided') this.decide(offset, fingers)
      if (this.gesture.peek() === 'closing') this.isFree ||= offset.y > FREE_DISTANCE
      if (this.gesture.peek() === 'zooming')
        this.view.value = followStep(this.view.peek() ?? this.viewOf(AT_REST), step)
      this.offset.value = offset
    })

  onRelease = (speedX: number, speedY: number, heldMs = 0) => {
    this.stopWaiting()
    if (heldMs >= HELD_MS) this.longPress()
    const [gesture, { x, y }] = [this.gesture.peek(), this.offset.peek()]
    const isTap = gesture === 'undecided' && !this.wasLongPress && Math.hypot(x, y) <= SLOP
    if (isTap || gesture === 'closing') this.close()
    if (this.isClosed) return
    batch(() => {
      const isThrownBack = speedX * x < 0 && Math.abs(speedX) > FLING_SPEED
      if (gesture === 'paging' && Math.abs(x) > DECIDING_DISTANCE && !isThrownBack) this.turn(-Math.sign(x))
      if (gesture === 'zooming') this.glideOn(speedX * GLIDE_MS, speedY * GLIDE_MS)
      this.gesture.value = 'none'
    })
  }

  private decide({ x, y }: { x: number; y: number }, fingers: number) {
    const far = Math.max(Math.abs(x), Math.abs(y))
    const isSideways = Math.abs(x) >= Math.abs(y)
    let gesture: Gesture = 'undecided'
    if (fingers !== 1) gesture = 'zooming'
    else if (this.view.peek() && !this.isPulledFromTop(x, y)) {
      if (far > SLOP) gesture = isSideways && this.isAtEdge(x, 0) ? 'paging' : 'zooming'
    } else if (far > DECIDING_DISTANCE) gesture = isSideways ? 'paging' : y > 0 ? 'closing' : 'ignored'
    if (gesture === 'undecided') return
    this.gesture.value = gesture
    const line = LOGGED[gesture]
    if (line) logDebug(line)
  }

  private longPress = () => {
    const { x, y } = this.offset.peek()
    if (this.wasLongPress || this.gesture.peek() !== 'undecided' || Math.hypot(x, y) > SLOP) return
    this.wasLongPress = true
    this.options.onLongPress?.(this.index.peek())
  }

  turn(by: number) {
    const index = clamp(this.index.peek() + by, 0, this.options.images.length - 1)
    if (index !== this.index.peek()) this.view.value = null
    this.index.value = index
  }

  private glideOn(dx: number, dy: number) {
    const view = this.keepOnStage(followStep(this.view.peek()!, { dx, dy, zoom: 1, x: 0, y: 0 }))
    this.view.value = view.scale > 1 ? view : null
  }

  /** Whether the picture in front can be moved no further in this direction. */
  private isAtEdge(x: number, y: number) {
    const view = this.view.peek()!
    const moved = this.keepOnStage({ ...view, x: view.x - x / view.scale, y: view.y - y / view.scale })
    return Math.hypot(moved.x - view.x, moved.y - view.y) < 1
  }

  /** A long picture that is read from its top is pulled down from there like any other. */
  private isPulledFromTop(x: number, y: number) {
    const isWider = this.view.peek()!.scale * this.picture.width > this.stage.width + 1
    return y > Math.abs(x) && !isWider && this.isAtEdge(0, y)
  }

  /** At least fitted whole, and at most twice as large as what covers the screen. */
  private keepOnStage(view: PictureView) {
    const [wide, high] = [this.stage.width / this.picture.width, this.stage.height / this.picture.height]
    return keepInFrame(view, this.stage, this.picture, 1, 2 * Math.max(wide, high))
  }

  private viewOf = ({ x, y, scale }: PictureView) => ({
    x: this.picture.width / 2 - x / scale,
    y: this.picture.height / 2 - y / scale,
    scale,
  })
}

export interface ImagePreviewArguments {
  /** Web addresses, or paths of files and of the app's own pictures. */
  images: readonly string[]
  initialIndex?: number
  /** Each picture grows out of the one with its tag on the page below: `<span data-hero={tag}>` around it. */
  heroTags?: readonly string[]
  hideCloseButton?: boolean
  hideIndicator?: boolean
  onLongPress?: (index: number) => void
}

/** What the fingers do. `undecided`: they have not moved far enough to tell. `ignored`: up does nothing. */
type Gesture = 'none' | 'undecided' | 'closing' | 'paging' | 'zooming' | 'ignored'

/** How the pictures are drawn when fingers touch them, maybe in the middle of an animation. */
interface Touched {
  stage: Size
  /** Width to height of the picture in front. */
  ratio: number
  page: number
  shown: PictureView
}

/** How far fingers move before it is clear what they do, in pixels. */
const DECIDING_DISTANCE = 30
/** Pulled down this far, the picture follows the finger sideways as well. */
const FREE_DISTANCE = 50
/** In pixels a millisecond. */
const FLING_SPEED = 0.3
/** Pulled beyond its limits, a picture follows the finger by this share only. */
const SLACK = 0.35
/** A picture this many times longer than the screen is read from its top. */
const LONG_RATIO = 1.5
const AT_REST = { x: 0, y: 0, scale: 1 }

const LOGGED: Partial<Record<Gesture, string>> = {
  closing: 'Downward gesture confirmed',
  paging: 'Horizontal gesture detected, disabling handling',
  ignored: 'Upward gesture detected, disabling handling',
}
