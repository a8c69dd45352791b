/*
 * Turns a chosen photo or a finished recording into a message for the peer of the page and has the
 * page send it. Both ways end in `send`, which waits for `keepUnsentFile` before the page gets the
 * message.
 */
import { trackEvent } from '../../core/tracking'
import { pickSingleImage } from '../../media/pickImages'
import { ElementType, ImImage, type ImMessage, ImSound } from '../../models/im'
import { keepUnsentFile } from '../media/unsentFiles'
import type { MessagePageController } from '../page/MessagePageController'
import { writeMessage } from '../writeMessage'

/** Lets the person choose a photo, and sends it. `position` says where it was tapped, for statistics. */
export async function sendPhoto(page: MessagePageController, position: string): Promise<boolean> {
  trackEvent('private_chat_function_click', { click_content: '照片', display_position: position })
  const photo = await pickSingleImage('file')
  // The page may have closed while the person was choosing; then, as without a choice, nothing is
  // sent and the answer is false.
  if (!photo || page.isClosed) return false
  const image = ImImage.of({ url: photo.value, ...photo.size })
  return send(page, { elementType: ElementType.image, image })
}

export const sendVoiceMessage = (page: MessagePageController, file: string, duration: number) =>
  send(page, { elementType: ElementType.sound, sound: ImSound.whole({ url: file, duration }) })

const send = async (page: MessagePageController, content: Partial<ImMessage>) =>
  page.send(await keepUnsentFile(writeMessage(page.peer, content)))
