import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { logDebug, logError } from '../../core/log'
import { batch, computed, reactive } from '../../core/reactive'
import type { Size } from '../../platform/drawJpeg'
import type { FingerStep } from '../picture/followFingers'
import { GLIDE_MS } from '../picture/Glide'
import { between, kept, largestIn, mixed, moved, type PictureView } from '../picture/pictureView'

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

/** What the fingers do. `open`: they have not gone far enough to tell. `nothing`: up leads nowhere. */
type Hand = 'none' | 'open' | 'closing' | 'paging' | 'zooming' | 'nothing'

/** How the pictures stand when fingers touch them. They may still have been on their way. */
export interface Touched {
  room: Size
  /** Width to height of the picture in front. */
  ratio: number
  page: number
  shown: PictureView
}

const DECIDED = 30
const FREE = 50
const STILL = 10
const LONG_PRESS_MS = 500
const THROWN = 0.3
/** Beyond the last picture, and beyond a picture's edge, things give way only a little. */
const SLACK = 0.35
/** How many times as long as the screen. */
const LONG = 1.5
const AT_REST = { x: 0, y: 0, scale: 1 }

const LOGGED: Partial<Record<Hand, string>> = {
  closing: 'Downward gesture confirmed',
  paging: 'Horizontal gesture detected, disabling handling',
  nothing: 'Upward gesture detected, disabling handling',
}

export class ImagePreviewController extends Controller {
  readonly options: ImagePreviewArguments
  readonly index = reactive(0)
  readonly hand = reactive<Hand>('none')
  readonly isLeaving = reactive(false)
  /** How far the fingers have come since the first one touched. */
  private readonly way = reactive({ x: 0, y: 0 })
  /** Null: the picture is fitted whole. Its own pixels are those of the screen then. */
  private readonly view = reactive<PictureView | null>(null)
  private room: Size = { width: 1, height: 1 }
  private picture = this.room
  private caughtAt = 0
  private isFree = false
  private wasLong = false
  private stopWaiting = () => {}

  /** The place in the row of pictures, counted in pictures. */
  readonly page = computed(() => {
    const [index, { x, y }, hand] = [this.index.value, this.way.value, this.hand.value]
    const isPulled = hand === 'paging' || (hand === 'open' && !this.view.value && Math.abs(x) >= Math.abs(y))
    if (!isPulled) return index
    const at = index + this.caughtAt - x / this.room.width
    const inside = between(0, at, this.options.images.length - 1)
    return inside + (at - inside) * SLACK
  })

  /** How the picture in front is moved and zoomed, in pixels of the screen. */
  readonly shown = computed(() => {
    const view = this.view.value
    if (!view) return AT_REST
    const { x, y, scale } = this.hand.value === 'zooming' ? mixed(this.keep(view), view, SLACK) : this.keep(view)
    return { x: (this.picture.width / 2 - x) * scale, y: (this.picture.height / 2 - y) * scale, scale }
  })

  /** How the whole follows the finger that pulls it away. */
  readonly pulled = computed(() => {
    const { x, y } = this.way.value
    if (this.hand.value !== 'closing') return AT_REST
    const far = this.isFree ? Math.hypot(x, y) : y
    return { x: this.isFree ? x : 0, y, scale: between(0.3, 1 - (0.8 * far + far ** 2 / 1000) / 500, 1) }
  })

  constructor(private layer: Layer) {
    super()
    const options = layer.arguments as ImagePreviewArguments | undefined
    const isReadable = Array.isArray(options?.images)
    if (!isReadable) logError(`图片预览参数错误: ${typeof options}`)
    this.options = isReadable ? options! : { images: [] }
    this.own(() => void (this.isLeaving.value = true))
    this.index.value = between(0, this.options.initialIndex ?? 0, Math.max(0, this.options.images.length - 1))
  }

  close = () => this.layer.close()

  /** The tag of the picture in front. */
  get hero() {
    return this.options.heroTags?.[this.index.peek()]
  }

  /** A picture much longer than the screen is to be read: it fills the width, and begins at its top. */
  begin(room: Size, ratio: number) {
    if (this.view.peek() || this.hand.peek() !== 'none' || ratio * LONG > room.width / room.height) return
    this.room = room
    this.picture = largestIn(room, ratio)
    const scale = room.width / this.picture.width
    this.view.value = { x: this.picture.width / 2, y: room.height / scale / 2, scale }
  }

  hold({ room, ratio, page, shown }: Touched) {
    this.room = room
    this.picture = largestIn(room, ratio)
    this.caughtAt = page - this.index.peek()
    this.isFree = false
    this.wasLong = false
    batch(() => {
      this.way.value = { x: 0, y: 0 }
      this.hand.value = 'open'
      if (this.view.peek()) this.view.value = this.viewOf(shown)
    })
    this.stopWaiting()
    this.stopWaiting = this.later(LONG_PRESS_MS, this.pressLong)
  }

  onStep = (step: FingerStep, fingers: number) =>
    batch(() => {
      const before = this.way.peek()
      const way = { x: before.x + step.dx, y: before.y + step.dy }
      if (this.hand.peek() === 'open') this.decide(way, fingers)
      if (this.hand.peek() === 'closing') this.isFree ||= way.y > FREE
      if (this.hand.peek() === 'zooming') this.view.value = moved(this.view.peek() ?? this.viewOf(AT_REST), step)
      this.way.value = way
    })

  onRest = (speedX: number, speedY: number) => {
    this.stopWaiting()
    const [hand, { x, y }] = [this.hand.peek(), this.way.peek()]
    const isTap = hand === 'open' && !this.wasLong && Math.hypot(x, y) <= STILL
    if (isTap || hand === 'closing') this.close()
    if (this.isClosed) return
    batch(() => {
      const isThrownBack = speedX * x < 0 && Math.abs(speedX) > THROWN
      if (hand === 'paging' && Math.abs(x) > DECIDED && !isThrownBack) this.turn(-Math.sign(x))
      if (hand === 'zooming') this.runOn(speedX * GLIDE_MS, speedY * GLIDE_MS)
      this.hand.value = 'none'
    })
  }

  private decide({ x, y }: { x: number; y: number }, fingers: number) {
    const far = Math.max(Math.abs(x), Math.abs(y))
    const isSideways = Math.abs(x) >= Math.abs(y)
    let hand: Hand = 'open'
    if (fingers !== 1) hand = 'zooming'
    else if (this.view.peek()) {
      if (far > STILL) hand = isSideways && this.isAtEdge(x) ? 'paging' : 'zooming'
    } else if (far > DECIDED) hand = isSideways ? 'paging' : y > 0 ? 'closing' : 'nothing'
    if (hand === 'open') return
    this.hand.value = hand
    const line = LOGGED[hand]
    if (line) logDebug(line)
  }

  private pressLong = () => {
    const { x, y } = this.way.peek()
    if (this.hand.peek() !== 'open' || Math.hypot(x, y) > STILL) return
    this.wasLong = true
    this.options.onLongPress?.(this.index.peek())
  }

  private turn(by: number) {
    const index = between(0, this.index.peek() + by, this.options.images.length - 1)
    if (index !== this.index.peek()) this.view.value = null
    this.index.value = index
  }

  private runOn(dx: number, dy: number) {
    const view = this.keep(moved(this.view.peek()!, { dx, dy, zoom: 1, x: 0, y: 0 }))
    this.view.value = view.scale > 1 ? view : null
  }

  private isAtEdge(x: number) {
    const view = this.view.peek()!
    return Math.abs(this.keep({ ...view, x: view.x - x / view.scale }).x - view.x) < 1
  }

  /** Never smaller than whole, and at most twice what covers the screen. */
  private keep(view: PictureView) {
    const [wide, high] = [this.room.width / this.picture.width, this.room.height / this.picture.height]
    return kept(view, this.room, this.picture, 1, 2 * Math.max(wide, high))
  }

  private viewOf = ({ x, y, scale }: PictureView) => ({
    x: this.picture.width / 2 - x / scale,
    y: this.picture.height / 2 - y / scale,
    scale,
  })
}
