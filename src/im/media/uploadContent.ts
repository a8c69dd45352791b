import { isServerThere } from '../../core/reachability'
import { find } from '../../core/services'
import type { ImMessage } from '../../models/im'
import { ApiResponse } from '../../net/ApiResponse'
import type { UploadTask } from '../../net/UploadTask'
import { onAbort } from '../../platform/onAbort'

// A photo that was just sent must not be loaded from the network, nor flash as its address changes.
const localFiles = new Map<string, string>()

/** Where to load a photo or voice from: this device's own file if it was sent from here. */
export const localSourceOf = (url: string) => localFiles.get(url) ?? url

/**
 * Uploads the photo or voice of a message, unless it is uploaded already, and returns the message with its address. Calls
 * `onSilence` if our server answers, and only the store for files is silent.
 */
export async function uploadContent(
  message: ImMessage,
  onSilence: () => void,
  signal: AbortSignal,
): Promise<ApiResponse<ImMessage>> {
  const { image, sound } = message
  const file = (image ?? sound)?.url ?? ''
  if (!file.startsWith('/')) return ApiResponse.success(message)
  const task = find('UploadManager').enqueue({ kind: image ? 'image' : 'sound', source: file })
  void watchStore(task, onSilence)
  const unlink = onAbort(signal, task.cancel)
  const answer = await task.result
  unlink()
  return answer.map((url) => {
    localFiles.set(url, file)
    return message.with(image ? { image: image.with({ url }) } : { sound: sound!.with({ url }) })
  })
}

/** When the store was last silent, if nothing has arrived there since. For a while, nobody waits to see whether it still is. */
let silentAt = Number.NEGATIVE_INFINITY
const REMEMBERED_MS = 60_000

/** A new connection on a slow line takes several times as long as an answer of the server, but not so many times. */
const SIGNS = 6
const SIGN_PAUSE_MS = 500

async function watchStore(task: UploadTask, onSilence: () => void) {
  const hasBegun = () => task.progress.peek() > 0
  const note = () => {
    silentAt = hasBegun() ? Number.NEGATIVE_INFINITY : performance.now()
  }
  let signs = performance.now() < silentAt + REMEMBERED_MS ? SIGNS : 0
  while (signs < SIGNS) {
    await new Promise((go) => setTimeout(go, SIGN_PAUSE_MS))
    if (hasBegun() || task.hasEnded) return
    signs = task.status.peek() === 'uploading' && (await isServerThere()) ? signs + 1 : 0
  }
  if (hasBegun()) return
  note()
  onSilence()
  await task.result
  note()
}
