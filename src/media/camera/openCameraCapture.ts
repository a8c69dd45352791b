import type { GalleryAsset } from '../../platform/gallery'
import { openPage } from '../../ui/layers/open'

/** Opens the camera over everything. Nothing: the person left without a photo. */
export const openCameraCapture = () =>
  openPage<undefined, GalleryAsset>('/camera_capture', () => import('./CameraPage'), undefined, { transition: 'fade' })
