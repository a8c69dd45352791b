import { WHOLE_PIXELS } from '../net/thumbnail'
import type { Size } from '../platform/drawJpeg'
import type { GalleryAsset } from '../platform/gallery'
import { imageExtensionFromBytes, imageSizeFromBytes } from './imageHeader'
import { writePickerFile } from './pickerFiles'

/** Gives a picked picture in the form that is asked for. Null: it has been deleted or cannot be read. */
export const convertPickedAsset = <F extends PickedForm>(asset: GalleryAsset, form: F, limits: Limits = {}) =>
  conversions[form](asset, limits)

/** The forms in which a picture can be had: as it lies in the gallery, as a file's path, or as bytes. */
interface Forms {
  asset: GalleryAsset
  file: string
  bytes: Uint8Array<ArrayBuffer>
}
export type PickedForm = keyof Forms

interface PickedImage<F extends PickedForm = 'file'> {
  value: Forms[F]
  size: Size | null
}

export interface Limits {
  /** The longer side, in pixels. Without it a file stays as it is. */
  maxPixelSize?: number
  /** From 1 to 100. */
  imageQuality?: number
}

type Convert<F extends PickedForm> = (asset: GalleryAsset, limits: Limits) => Promise<PickedImage<F> | null>

const conversions: { [F in PickedForm]: Convert<F> } = {
  asset: async (asset) => ({ value: asset, size: await asset.size() }),

  file: (asset, limits) => (asset.isVideo || !limits.maxPixelSize ? copyWhole(asset) : copySmall(asset, limits)),

  async bytes(asset, limits) {
    const small = await shrink(asset, limits)
    return small && { value: small.bytes, size: small.size }
  },
}

async function shrink(asset: GalleryAsset, { maxPixelSize = 2560, imageQuality = 100 }: Limits) {
  const content = asset.isVideo ? null : await asset.thumbnail(maxPixelSize, imageQuality)
  if (!content) return null
  const bytes = new Uint8Array(await content.arrayBuffer())
  return { content, bytes, size: imageSizeFromBytes(bytes) }
}

async function copySmall(asset: GalleryAsset, limits: Limits): Promise<PickedImage | null> {
  const small = await shrink(asset, limits)
  return (
    small && { value: await writePickerFile(small.content, imageExtensionFromBytes(small.bytes)), size: small.size }
  )
}

/** For pictures that nobody could see whole (`WHOLE_PIXELS`). Of a long one, each phone can still draw this much. */
const GIANT_LIMITS: Limits = { maxPixelSize: 1600, imageQuality: 90 }

async function copyWhole(asset: GalleryAsset): Promise<PickedImage | null> {
  const content = await asset.file()
  if (!content) return null
  const size = await asset.size()
  const isGiant = !asset.isVideo && size && size.width * size.height > WHOLE_PIXELS
  const small = isGiant ? await copySmall(asset, GIANT_LIMITS) : null
  if (small) return small
  const extension = /\.\w+$/.exec(asset.title)?.[0] ?? ''
  return { value: await writePickerFile(content, extension), size }
}
