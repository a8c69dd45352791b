import './tintedPictures'
import type { ComponentChildren } from 'preact'
import { useEffect, useState } from 'preact/hooks'
import { retryOnceReachableFromView } from '../../core/reachability'
import type { Fit } from '../../net/thumbnail'

/** The part of `AppImage` that draws a picture from its URL. Its size does not change when the picture loads. */
export function Picture({ url, mostPixels, onLoad, onFailed, onLost, ...look }: Props) {
  const {
    width,
    height,
    fit = 'cover',
    placeholder,
    errorView,
    color,
    grayscale,
    class: classes = '',
    alt = '',
    isLazy,
  } = look
  const [ended, setEnded] = useState<{ url: string; hasFailed: boolean } | null>(null)
  const isEnded = url !== null && ended?.url === url
  const hasFailed = isEnded && ended.hasFailed
  useEffect(() => (hasFailed ? retryOnceReachableFromView(() => setEnded(null)) : undefined), [hasFailed])
  const box = (
    <span class={`block ${classes}`} style={{ width: pixels(width ?? height), height: pixels(height ?? width) }} />
  )
  if (hasFailed) return <>{errorView ?? box}</>
  if (url && color) return <TintedPicture {...look} url={url} color={color} />
  const isWaiting = url === null || (!!placeholder && !isEnded)
  const show = () => setEnded({ url: url!, hasFailed: false })
  const fail = () => {
    setEnded({ url: url!, hasFailed: true })
    onLost?.()
  }
  /** False: it must not be drawn. */
  const reveal = (image: HTMLImageElement): boolean => {
    if (image.naturalWidth * image.naturalHeight > (mostPixels ?? Number.POSITIVE_INFINITY)) {
      fail()
      return false
    }
    image.style.visibility = ''
    if (isWaiting) show()
    return true
  }
  return (
    <>
      {isWaiting && (placeholder ?? box)}
      {url !== null && (
        <img
          // One that the browser has at hand is there at once: its placeholder would only flash.
          ref={(image) => {
            if (image?.complete) reveal(image)
          }}
          src={url}
          alt={alt}
          hidden={isWaiting}
          class={`block max-w-none ${OBJECT_FIT[fit]} ${grayscale ? 'grayscale' : ''} ${classes}`}
          style={{
            width: pixels(width),
            height: pixels(height),
            // Until its size is known: to draw any part of a picture, the browser takes the memory for all of it.
            visibility: mostPixels ? 'hidden' : undefined,
            // Until its own proportions are known.
            ...(!width !== !height && { aspectRatio: 'auto 1 / 1' }),
          }}
          draggable={false}
          decoding="async"
          loading={isLazy ? 'lazy' : undefined}
          onLoad={({ currentTarget }) => {
            if (reveal(currentTarget)) onLoad?.()
          }}
          onError={onFailed ?? fail}
        />
      )}
    </>
  )
}

export interface PictureLook {
  width?: number
  height?: number
  fit?: Fit
  /** Shown until the picture has loaded. */
  placeholder?: ComponentChildren
  /** Shown when the picture does not load. */
  errorView?: ComponentChildren
  /** Fills the picture's shape. Only for icons that are named in `tintedPictures.ts`. */
  color?: string
  grayscale?: boolean
  class?: string
  /** Loads only when it is about to be seen. */
  isLazy?: boolean
  /** Words for those who do not see it. */
  alt?: string
}

interface Props extends PictureLook {
  /** Null while nobody knows where the picture is. */
  url: string | null
  /** For a picture of others: one with more pixels counts as one that does not load. */
  mostPixels?: number
  onLoad?: () => void
  /** Called when the picture does not load, in place of showing `errorView`: it may be elsewhere. */
  onFailed?: () => void
  /** Called when the picture does not load, and `errorView` shows. */
  onLost?: () => void
}

const OBJECT_FIT = {
  cover: 'object-cover',
  contain: 'object-contain',
  fill: 'object-fill',
  'fit-width': 'object-cover',
  'fit-height': 'object-cover',
} as const

const pixels = (size?: number) => size && `${size}px`

function TintedPicture({ url, color, width, height, class: classes = '', alt }: PictureLook & { url: string }) {
  const mask = `url("${url}") center / contain no-repeat`
  const style = { width: pixels(width), height: pixels(height), background: color, mask, WebkitMask: mask }
  const look = { class: `tinted block ${classes}`, style }
  return alt ? <span {...look} role="img" aria-label={alt} /> : <span {...look} />
}
