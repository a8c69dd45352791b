import { logError, logWarning } from '../core/log'
import { find } from '../core/services'
import { tr } from '../core/translations'
import type { GalleryAsset } from '../platform/gallery'
import { showLoading } from '../ui/loading'
import { requestPermission } from '../ui/requestPermission'
import { showToast } from '../ui/toast'
import { convertPickedAsset, type PickedForm } from './convertPickedAsset'
import { writePickerFile } from './pickerFiles'
import { showPictureSources } from './showPictureSources'

export interface ImagePickOptions {
  maxCount: number
  /** The longer side, in pixels. Without it the pictures stay as they are. */
  maxPixelSize?: number
  /** From 1 to 100. */
  imageQuality?: number
}

/** A picked picture or video, which is copied at full size only when it is sent. */
export interface PickedMedia {
  /** The path of a small picture of it. Null: this browser cannot draw it. */
  thumbnail: string | null
  /** The path of the full file. Null: it has been deleted from the gallery meanwhile. */
  file(): Promise<string | null>
}

/** Lets the person choose one picture; with `showCamera` also take one. Null: none was picked. */
export async function pickSingleImage<F extends PickedForm>(form: F, { showCamera = false } = {}) {
  const picked = await pick(
    1,
    () => (showCamera ? showPictureSources() : find('Gallery').choose()),
    async (asset) => (isGif(asset) ? null : convertPickedAsset(asset, form, { maxPixelSize: 720, imageQuality: 70 })),
  )
  return picked?.[0] ?? null
}

/** Lets the person choose pictures and gives them as files, in the order of choice. Null: none was picked. */
export const pickImageFiles = ({ maxCount, ...limits }: ImagePickOptions) =>
  pick(
    maxCount,
    () => find('Gallery').choose({ isMultiple: maxCount > 1 }),
    (asset) => convertPickedAsset(asset, 'file', limits),
  )

/** Lets the person choose pictures and videos. Null: none was picked. */
export const pickMedia = (maxCount: number) =>
  pick(maxCount, () => find('Gallery').choose({ isMultiple: maxCount > 1, withVideos: true }), toMedia)

async function pick<T>(
  maxCount: number,
  choose: () => Promise<readonly GalleryAsset[]>,
  convert: (asset: GalleryAsset) => Promise<T | null>,
): Promise<T[] | null> {
  try {
    if (!(await requestPermission('photos', { explanation: tr('需要访问您的相册以选择图片') }))) {
      logWarning('用户拒绝了相册权限')
      showToast(tr('当前无相册访问权限'))
      return null
    }
    const chosen = await choose()
    if (chosen.length === 0) return null
    const allowed = chosen.slice(0, maxCount)
    const picked = await showLoading(() => convertAll(allowed, convert))
    if (picked.length < allowed.length) showToast(tr('有图片无法使用，请换一张'))
    else if (allowed.length < chosen.length) showToast(tr('最多还能选%个').replace('%', String(maxCount)))
    return picked.length > 0 ? picked : null
  } catch (error) {
    logError(`资源选择失败：${error}`)
    showToast(tr('操作失败'))
    return null
  }
}

// One after the other: a phone has not the memory for nine photos at full size.
async function convertAll<T>(assets: readonly GalleryAsset[], convert: (asset: GalleryAsset) => Promise<T | null>) {
  const converted: T[] = []
  for (const asset of assets) {
    const one = await convert(asset)
    if (one) converted.push(one)
  }
  return converted
}

const isGif = (asset: GalleryAsset) => asset.title.endsWith('.gif')

async function toMedia(asset: GalleryAsset): Promise<PickedMedia> {
  const thumbnail = await asset.thumbnail(200, 90)
  let whole: string | undefined
  return {
    thumbnail: thumbnail && (await writePickerFile(thumbnail, '.jpg')),
    // A video is large: what could not be sent at once is not copied again.
    file: async () => (whole ??= (await convertPickedAsset(asset, 'file'))?.value) ?? null,
  }
}
