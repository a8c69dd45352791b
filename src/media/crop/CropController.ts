import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { logError } from '../../core/log'
import { computed, reactive } from '../../core/reactive'
import { tr } from '../../core/translations'
import { cutJpeg, type Size } from '../../platform/drawJpeg'
import { showLoading } from '../../ui/loading'
import type { FingerStep } from '../../ui/picture/followFingers'
import { GLIDE_MS } from '../../ui/picture/Glide'
import { fitInside, followStep, interpolate, type PictureView } from '../../ui/picture/pictureView'
import { showToast } from '../../ui/toast'
import { writePickerFile } from '../pickerFiles'
import { areaInFrame, keepFilled, leastScale } from './cropView'

export type CropShape = 'original' | 'square' | 'fourToThree'

// Pulled beyond its edge, the picture follows the finger by this share only.
const SLACK = 0.35

/** Cuts a picture to what the person moves into the frame. */
export class CropController extends Controller {
  readonly shape = reactive<CropShape>('square')
  /** Null until the image has loaded. */
  readonly finish = reactive<(() => Promise<void>) | null>(null)
  /** Fingers hold the picture: it follows them at once. Otherwise it glides. */
  readonly isHeld = reactive(false)
  private readonly view = reactive<PictureView>({ x: 0, y: 0, scale: 1 })
  private picture: Size = { width: 1, height: 1 }
  /** The largest size that the frame may have. */
  private readonly available = reactive(this.picture)

  /** The frame's size, and how the picture lies under it. */
  readonly drawn = computed(() => {
    const frame = this.frameOf(this.shape.value)
    const allowed = keepFilled(this.view.value, frame, this.picture)
    return { ...frame, ...(this.isHeld.value ? interpolate(allowed, this.view.value, SLACK) : allowed) }
  })

  constructor(
    readonly page: Layer<Blob, string>,
    private cutPicture = cutJpeg,
  ) {
    super()
    page.begun.add(this.finish)
  }

  /** Call once the image has loaded. */
  onImageLoaded(picture: Size, available: Size) {
    this.picture = picture
    this.available.value = available
    this.view.value = keepFilled({ x: picture.width / 2, y: picture.height / 2, scale: 0 }, this.frame, picture)
    this.finish.value = this.cut
  }

  pickShape = (shape: CropShape) =>
    this.changeFrame(() => {
      this.shape.value = shape
    })

  /** Call when the stage changes its size, as it does when the phone is turned. */
  resize = (available: Size) =>
    this.changeFrame(() => {
      this.available.value = available
    })

  /** Keeps the middle of the picture where it was, and its zoom. */
  private changeFrame(change: () => void) {
    const view = this.view.peek()
    const zoom = view.scale / leastScale(this.frame, this.picture)
    change()
    this.view.value = keepFilled(
      { ...view, scale: zoom * leastScale(this.frame, this.picture) },
      this.frame,
      this.picture,
    )
  }

  /** Call when fingers touch the picture: `now` is how it is drawn, maybe in the middle of an animation. */
  hold(now: PictureView) {
    this.view.value = { x: now.x, y: now.y, scale: now.scale }
    this.isHeld.value = true
  }

  onStep = (step: FingerStep) => {
    this.view.value = followStep(this.view.peek(), step)
  }

  /** The picture glides on a little, and back to where it fills the frame. */
  onRelease = (speedX: number, speedY: number) => {
    const run = { dx: speedX * GLIDE_MS, dy: speedY * GLIDE_MS, zoom: 1, x: 0, y: 0 }
    this.isHeld.value = false
    this.view.value = keepFilled(followStep(this.view.peek(), run), this.frame, this.picture)
  }

  private get frame() {
    return this.frameOf(this.shape.peek())
  }

  private frameOf(shape: CropShape): Size {
    const { width, height } = this.picture
    return fitInside(this.available.value, { original: width / height, square: 1, fourToThree: 4 / 3 }[shape])
  }

  private cut = async () => {
    const area = areaInFrame(this.frame, keepFilled(this.view.peek(), this.frame, this.picture))
    try {
      const path = await showLoading(async () =>
        writePickerFile(await this.cutPicture(this.page.arguments, area), '.jpg'),
      )
      this.page.close(path)
    } catch (error) {
      logError(`裁切失败: ${error}`)
      showToast(tr('有图片无法使用，请换一张'))
    }
  }
}
