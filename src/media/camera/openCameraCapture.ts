import type { GalleryAsset } from '../../platform/gallery'
import { openPage } from '../../ui/layers/open'

/** Opens the camera as a page and settles with the photo, or with undefined when the person left without one. */
export const openCameraCapture = () =>
  openPage<undefined, GalleryAsset>('/camera_capture', () => import('./CameraPage'), undefined, {
    transition: 'fade',
    isForPageBelow: true,
  })
