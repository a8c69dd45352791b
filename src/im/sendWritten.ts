import { oncePerLogin } from '../core/oncePerLogin'
import type { ImMessage } from '../models/im'

/** Messages that have not arrived for certain, by what they are about. */
const open = oncePerLogin(() => new Map<string, ImMessage>())

/**
 * Sends a message that a button writes. Until it has arrived, the same one goes out again when the person taps again:
 * another one would arrive beside it. `about` says what it is for, such as "greet 5".
 */
export async function sendWritten<Answer extends { isSuccess: boolean }>(
  about: string,
  write: () => ImMessage | null | Promise<ImMessage | null>,
  send: (message: ImMessage) => Promise<Answer | null>,
): Promise<Answer | null> {
  const messages = open()
  const message = messages.get(about) ?? (await write())
  if (!message) return null
  messages.set(about, message)
  const answer = await send(message)
  if (answer?.isSuccess) messages.delete(about)
  return answer
}
