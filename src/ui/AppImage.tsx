import type { ComponentChildren } from 'preact'
import { useState } from 'preact/hooks'
import { assetUrl, localizedAssetPath } from '../core/assets'
import { type Fit, thumbnailUrl } from './thumbnail'

interface Props {
  /** A web address, or the path of one of the app's own pictures. */
  source?: string | null
  width?: number
  height?: number
  fit?: Fit
  /** Shown while there is nothing to show. */
  placeholder?: ComponentChildren
  /** Shown when the picture cannot be had. */
  errorView?: ComponentChildren
  /** Fills the picture's shape. */
  color?: string
  grayscale?: boolean
  noThumbnail?: boolean
  /** The picture has words in it, and a form for each language. */
  localizedAsset?: boolean
  class?: string
  /** Words for those who do not see it. */
  alt?: string
}

const OBJECT_FIT = {
  cover: 'cover',
  contain: 'contain',
  fill: 'fill',
  'fit-width': 'cover',
  'fit-height': 'cover',
} as const

function addressOf({ source, width, height, fit, noThumbnail, localizedAsset }: Props): string {
  if (!source!.startsWith('http')) return assetUrl(localizedAsset ? localizedAssetPath(source!) : source!)
  return noThumbnail || source!.endsWith('.svg') ? source! : thumbnailUrl(source!, width, height, fit)
}

/** Every picture of the app. It keeps its place while it loads. */
export function AppImage(props: Props) {
  const { source, width, height, fit = 'cover', color, grayscale, class: look = '', alt = '' } = props
  const [failed, setFailed] = useState<string | null>(null)
  const size = { width: width && `${width}px`, height: height && `${height}px` }
  if (!source) return <>{props.placeholder ?? <span class={`block ${look}`} style={size} />}</>
  const address = addressOf(props)
  if (failed === address) return <>{props.errorView ?? <span class={`block ${look}`} style={size} />}</>
  if (color) {
    const shape = `url("${address}") center / contain no-repeat`
    return (
      <span
        class={`block ${look}`}
        style={{ ...size, background: color, mask: shape, WebkitMask: shape }}
        role="img"
        aria-label={alt || undefined}
      />
    )
  }
  return (
    <img
      src={address}
      alt={alt}
      class={`block max-w-none ${look}`}
      style={{ ...size, objectFit: OBJECT_FIT[fit], filter: grayscale ? 'grayscale(1)' : undefined }}
      draggable={false}
      decoding="async"
      onError={() => setFailed(address)}
    />
  )
}

const DEFAULT_AVATAR = 'assets/icons/default_avator.png'

/** The address of a face, or of the default one. */
export const avatarUrl = (avatar?: string | null, fallback = DEFAULT_AVATAR) =>
  avatar?.startsWith('http') ? avatar : assetUrl(avatar && !avatar.endsWith('.svg') ? avatar : fallback)
