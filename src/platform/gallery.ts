import { type Size, shrinkToJpeg } from './drawJpeg'

/** A picture or video that the person has chosen. Its file may be deleted before it is read: then all give null. */
export interface GalleryAsset {
  /** Its file's name. */
  readonly title: string
  readonly isVideo: boolean
  size(): Promise<Size | null>
  file(): Promise<Blob | null>
  /** A JPEG that fits into a square of `edge`; of a video, its beginning. `quality` goes from 1 to 100. */
  thumbnail(edge: number, quality: number): Promise<Blob | null>
}

interface Wanted {
  isMultiple?: boolean
  withVideos?: boolean
  /** Opens the system's camera in place of its gallery. */
  fromCamera?: boolean
}

export interface Gallery {
  /** Lets the person choose; empty if they choose nothing. */
  choose(wanted?: Wanted): Promise<readonly GalleryAsset[]>
}

export const browserGallery: Gallery = {
  async choose({ isMultiple = false, withVideos = false, fromCamera = false } = {}) {
    const input = document.createElement('input')
    input.type = 'file'
    input.multiple = isMultiple
    input.accept = withVideos ? 'image/*,video/*' : 'image/*'
    if (fromCamera) input.capture = 'environment'
    // On some phones a field that is not on the page gets no answer.
    input.hidden = true
    document.body.append(input)
    const chosen = new Promise<File[]>((settle) => {
      input.addEventListener('change', () => settle([...input.files!]))
      input.addEventListener('cancel', () => settle([]))
    })
    input.click()
    const files = await chosen
    input.remove()
    return files.map((file) => assetOf(file, file.name))
  },
}

/** Downloads a picture to the person's device. */
export function saveToGallery(picture: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(picture)
  link.download = name
  link.click()
  // The browser may still be reading it.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

/** Wraps a file. It is read only when its size, content or thumbnail is wanted. */
export function assetOf(content: Blob, title: string): GalleryAsset {
  const isVideo = content.type.startsWith('video/')
  const decode = () => (isVideo ? firstFrame(content) : createImageBitmap(content)).catch(() => null)
  return {
    title,
    isVideo,
    async size() {
      const picture = await decode()
      const size = picture && { width: picture.width, height: picture.height }
      picture?.close()
      return size
    },
    async file() {
      const isThere = await content
        .slice(0, 1)
        .arrayBuffer()
        .then(
          (first) => first.byteLength > 0,
          () => false,
        )
      return isThere ? content : null
    },
    async thumbnail(edge, quality) {
      const picture = await decode()
      return picture && shrinkToJpeg(picture, edge, quality)
    },
  }
}

const PATIENCE_MS = 5000

async function firstFrame(content: Blob): Promise<ImageBitmap> {
  const video = document.createElement('video')
  video.muted = true
  video.playsInline = true
  video.preload = 'auto'
  video.src = URL.createObjectURL(content)
  try {
    await new Promise((ready, failed) => {
      video.addEventListener('loadeddata', ready)
      video.addEventListener('error', failed)
      // An iPhone may load no picture before it plays, and while it saves power it plays nothing by itself.
      video.play().catch(() => {})
      setTimeout(failed, PATIENCE_MS)
    })
    return await createImageBitmap(video)
  } finally {
    video.pause()
    URL.revokeObjectURL(video.src)
  }
}
