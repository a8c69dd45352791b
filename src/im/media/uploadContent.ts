import type { ImMessage } from '../../models/im'
import { ApiResponse } from '../../net/ApiResponse'
import { uploadImageFile, uploadSoundFile } from '../../net/uploads'

// A photo that was just sent must not come back over the network, nor flash as its address changes.
const ownFiles = new Map<string, string>()

/** From where to show or play what a message holds: from this device's own file while it is known. */
export const sourceOf = (url: string) => ownFiles.get(url) ?? url

/** Brings a photo or a voice to the web; its message then names the address. What lies there already stays. */
export async function uploadContent(message: ImMessage): Promise<ApiResponse<ImMessage>> {
  const { image, sound } = message
  const file = (image ?? sound)?.url ?? ''
  if (!file.startsWith('/')) return ApiResponse.success(message)
  const answer = await (image ? uploadImageFile(file) : uploadSoundFile(file))
  return answer.map((url) => {
    ownFiles.set(url, file)
    return message.with(image ? { image: image.with({ url }) } : { sound: sound!.with({ url }) })
  })
}
