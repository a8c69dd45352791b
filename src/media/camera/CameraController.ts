/*
 * Keeps a camera stream running for a page and holds the photo taken from it until the page closes
 * with that photo as its result. Opening and shooting both take time, so each checks afterwards
 * whether its result is still wanted. Whoever replaces a stream stops the old one first.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { logError } from '../../core/log'
import { computed, reactive } from '../../core/reactive'
import { browserCamera, type Camera, type Lens, takePhoto } from '../../platform/camera'
import { assetOf, type GalleryAsset } from '../../platform/gallery'

type LiveView = { at: 'opening' } | { at: 'live'; stream: MediaStream } | { at: 'failed' }

/** Shows what the camera sees, takes one photo, and lets the person look at it before it is used. */
export class CameraController extends Controller {
  readonly liveView = reactive<LiveView>({ at: 'opening' })
  readonly photo = reactive<Blob | null>(null)
  readonly lens = reactive<Lens>('back')
  /**
   * Stays 1 until the first stream is live and the cameras are counted, so `flip` is null until
   * then.
   */
  private readonly cameras = reactive(1)
  /** Switches between the front and the back camera. Null: there is only one. */
  readonly flip = computed(() => (this.cameras.value > 1 ? this.turnAround : null))
  private endStream = () => {}

  constructor(
    private page: Layer<undefined, GalleryAsset>,
    private camera: Camera = browserCamera,
  ) {
    super()
    page.begun.add(this.photo)
    // Looks up `endStream` only on closing, since each opening replaces it.
    this.own(() => this.endStream())
    void this.open()
  }

  open = async () => {
    const fresh = this.latest('open')
    this.endStream()
    this.liveView.value = { at: 'opening' }
    try {
      const stream = await this.camera.open(this.lens.peek())
      const end = () => {
        for (const track of stream.getTracks()) track.stop()
      }
      // A newer opening or the closed page has overtaken this one. Nobody else holds this stream,
      // so it is stopped here.
      if (!fresh()) return end()
      this.endStream = end
      this.liveView.value = { at: 'live', stream }
      this.cameras.value = await this.camera.count()
    } catch (error) {
      logError(`相机打开失败: ${error}`)
      if (fresh()) this.liveView.value = { at: 'failed' }
    }
  }

  shoot = async (video: HTMLVideoElement) => {
    const fresh = this.latest('photo')
    const photo = await takePhoto(video)
    if (fresh()) this.photo.value = photo
  }

  retake = () => {
    this.photo.value = null
  }

  /**
   * Needs a photo: call it only while `photo` is set.
   */
  use = () => this.page.close(assetOf(this.photo.peek()!, 'photo.jpg'))

  private turnAround = () => {
    // Must change before `open`, which reads the lens.
    this.lens.value = this.lens.peek() === 'back' ? 'front' : 'back'
    return this.open()
  }
}
