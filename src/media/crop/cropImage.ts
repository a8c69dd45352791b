import { find } from '../../core/services'
import { openPage } from '../../ui/layers/open'

/** Lets the person cut a picture's file. The answer is the new file's path, or nothing. */
export async function cropImage(path: string): Promise<string | undefined> {
  const stored = await find('Files').read(path)
  return stored ? openPage<Blob, string>('/image_cropper', () => import('./CropPage'), stored.content) : undefined
}
