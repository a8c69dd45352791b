import { logWarning } from '../core/log'
import { find } from '../core/services'
import { tr } from '../core/translations'
import { browserCamera } from '../platform/camera'
import type { GalleryAsset } from '../platform/gallery'
import { AppButton } from '../ui/AppButton'
import { BottomSheetFrame } from '../ui/layers/BottomSheetFrame'
import { showSheet } from '../ui/layers/open'
import { requestPermission } from '../ui/requestPermission'
import { openCameraCapture } from './camera/openCameraCapture'

type Choice = readonly GalleryAsset[]

/** Asks whether to take a picture or to choose one. The sheet stays open until there is one, or it is cancelled. */
export const showPictureSources = async (): Promise<Choice> =>
  (await showSheet<Choice>('/picture_source_sheet', (sheet) => {
    const closeWith = (choose: () => Promise<Choice>) => async () => {
      const chosen = await choose()
      if (chosen.length > 0) sheet.close(chosen)
    }
    return (
      <BottomSheetFrame class="flex flex-col">
        <AppButton class="mt-12 h-56 text-16" onTap={closeWith(takePicture)}>
          {tr('拍照')}
        </AppButton>
        <AppButton class="h-56 text-16" onTap={closeWith(() => find('Gallery').choose())}>
          {tr('从相册选择')}
        </AppButton>
        <AppButton class="h-56 text-16 text-white/60" onTap={() => sheet.close()}>
          {tr('取消')}
        </AppButton>
      </BottomSheetFrame>
    )
  })) ?? []

async function takePicture(): Promise<Choice> {
  // Where the app cannot show a camera, the system's own takes the picture.
  if ((await browserCamera.count()) === 0) return find('Gallery').choose({ fromCamera: true })
  if (await requestPermission('camera', { explanation: tr('需要访问您的相机以拍摄照片') })) {
    const photo = await openCameraCapture()
    return photo ? [photo] : []
  }
  logWarning('用户拒绝了相机权限')
  return []
}
