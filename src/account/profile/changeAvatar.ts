/*
 * Takes a picture through picking, cropping, upload and profile update, in that order. Leaving the
 * picker ends it at once; leaving the crop skips the upload but still cleans up.
 */
import type { Controller } from '../../core/Controller'
import { cropImage } from '../../media/crop/cropImage'
import { deletePickerTempFiles } from '../../media/pickerFiles'
import { pickSingleImage } from '../../media/pickImages'
import { uploadThenSubmit } from '../../ui/uploadThenSubmit'
import { updateProfile } from './updateProfile'

/** Lets the signed-in user choose or take another avatar. The upload ends with `page`. */
export async function changeAvatar(page: Controller) {
  const picked = await pickSingleImage('file', { showCamera: true })
  if (!picked) return
  const cropped = await cropImage(picked.value)
  if (cropped) await uploadThenSubmit(page, { files: [cropped], submit: ([avatar]) => updateProfile({ avatar }) })
  // Has to follow the awaited upload, which still reads the cropped file.
  void deletePickerTempFiles([picked.value, cropped ?? ''])
}
