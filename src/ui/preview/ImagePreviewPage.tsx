/*
 * Puts the picture preview on the screen: the stage with the pictures, and above it a close button
 * and the position in the row. One controller is made from the layer and shared by both parts, so
 * the controls follow the same index and gesture that the fingers change on the stage.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { ImageButton } from '../AppButton'
import { ImagePreviewController } from './ImagePreviewController'
import { PreviewStage } from './PreviewStage'

export default screen(
  (page: Layer) => new ImagePreviewController(page),
  (preview) => <ImagePreviewPage preview={preview} />,
)

const ImagePreviewPage = ({ preview }: { preview: ImagePreviewController }) => (
  <div class="relative h-full overflow-hidden">
    <h1 class="sr-only top-0 left-0">{tr('照片')}</h1>
    <PreviewStage preview={preview} />
    <Controls preview={preview} />
  </div>
)

/**
 * The layer of controls covers the whole stage but lets fingers through to it; only the button
 * takes them back. It fades while the picture is pulled down.
 */
function Controls({ preview }: { preview: ImagePreviewController }) {
  // The indicator counts from 1, and is left out for a single picture.
  const { images, hideIndicator, hideCloseButton } = preview.options
  return (
    <div
      class={`pointer-events-none absolute inset-0 pt-safe transition-opacity duration-200 ease-linear ${preview.gesture.value === 'closing' ? 'opacity-30' : ''}`}
    >
      {/* Hidden from eyes alone: keys and screen readers find no other way out, and then it shows. */}
      <ImageButton
        source="assets/icons/white_close.png"
        label={tr('关闭')}
        class={`pointer-events-auto float-right mt-16 mr-16 size-40 rounded-20 bg-black/54 ${hideCloseButton ? 'not-focus-visible:sr-only' : ''}`}
        onTap={preview.close}
      />
      {!hideIndicator && images.length > 1 && (
        <p class="absolute inset-x-0 bottom-60 text-center font-number text-14 font-medium">
          <span class="inline-block rounded-20 bg-black/54 px-16 py-8">
            {preview.index.value + 1} / {images.length}
          </span>
        </p>
      )}
    </div>
  )
}
