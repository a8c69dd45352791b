import type { ImMessage } from '../../models/im'
import { ApiResponse } from '../../net/ApiResponse'
import { uploadImageFile, uploadSoundFile } from '../../net/uploads'

// A photo that was just sent must not be loaded from the network, nor flash as its address changes.
const localFiles = new Map<string, string>()

/** Where to load a photo or voice from: this device's own file if it was sent from here. */
export const localSourceOf = (url: string) => localFiles.get(url) ?? url

/** Uploads the photo or voice of a message, unless it is uploaded already, and returns the message with its address. */
export async function uploadContent(message: ImMessage): Promise<ApiResponse<ImMessage>> {
  const { image, sound } = message
  const file = (image ?? sound)?.url ?? ''
  if (!file.startsWith('/')) return ApiResponse.success(message)
  const answer = await (image ? uploadImageFile(file) : uploadSoundFile(file))
  return answer.map((url) => {
    localFiles.set(url, file)
    return message.with(image ? { image: image.with({ url }) } : { sound: sound!.with({ url }) })
  })
}
