/*
 * Shows a photo in the chat and opens the preview on a tap. The bubble and the preview share two
 * things: `localSourceOf` gives both their picture source, and the message id, set as `data-hero`,
 * appears again in `heroTags`.
 */
import { navigateTo } from '../../core/navigation'
import { tr } from '../../core/translations'
import { ElementType, type ImImage, type ImMessage } from '../../models/im'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { ImagePreviewArguments } from '../../ui/preview/ImagePreviewController'
import { imageMessageSize } from '../media/imageMessageSize'
import { localSourceOf } from '../media/uploadContent'
import type { MessagePageController } from '../page/MessagePageController'
import type { MessageItemBuilder, MessageProps } from './MessageItemBuilder'

/** A photo. A tap opens it in the preview, together with all others of the chat. */
export const imageItem: MessageItemBuilder<ImImage> = {
  isOf: ({ elementType }) => elementType === ElementType.image,
  // An image message without its image gives null here and is not shown.
  read: ({ image }) => image,
  // The empty text keeps the menu but drops "copy" from it; without this method there would be no
  // menu at all.
  textToCopy: () => '',
  Look: ImageMessageView,
}

function ImageMessageView({ message, data: image, page }: MessageProps<ImImage>) {
  // When no size can be told, the bubble is limited to 160px each way instead of having fixed
  // measures.
  const size = imageMessageSize(image)
  const source = localSourceOf(image.url)
  return (
    <AppButton label={tr('查看图片')} onTap={() => openPhotos(page, message)}>
      <span
        class="block min-h-40 min-w-40 overflow-hidden rounded-8 bg-white/8"
        style={size ? { width: `${size.width}px`, height: `${size.height}px` } : { maxWidth: '160px' }}
        data-hero={message.id}
      >
        <AppImage source={source} {...size} class={size ? '' : 'max-h-160 w-full'} />
      </span>
    </AppButton>
  )
}

/** From the oldest to the newest. */
function openPhotos(page: MessagePageController, tapped: ImMessage) {
  // Images, hero tags and the start index all come from this one list, so their positions agree.
  // Recalled messages are left out: if the second of four photos was recalled, a tap on the last
  // one opens index 2 of three.
  const photos = page.messages.peek().filter((message) => !message.revoker && message.image)
  const opening: ImagePreviewArguments = {
    images: photos.map(({ image }) => localSourceOf(image!.url)),
    heroTags: photos.map(({ id }) => id),
    initialIndex: photos.findIndex(({ id }) => id === tapped.id),
    hideCloseButton: true,
    hideIndicator: true,
  }
  void navigateTo('/imagesPreview', { arguments: opening })
}
