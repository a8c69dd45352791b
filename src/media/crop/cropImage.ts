import { find } from '../../core/services'
import { openPage } from '../../ui/layers/open'

/** Opens a page to crop a picture's file. Settles with the path of the new file, or with undefined if it was left. */
export async function cropImage(path: string): Promise<string | undefined> {
  const stored = await find('Files').read(path)
  if (!stored) return undefined
  return openPage<Blob, string>('/image_cropper', () => import('./CropPage'), stored.content, { isForPageBelow: true })
}
