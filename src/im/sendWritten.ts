import { oncePerLogin } from '../core/oncePerLogin'
import type { ImMessage } from '../models/im'
import type { ApiResponse } from '../net/ApiResponse'
import { isUnanswered } from '../net/isUnanswered'
import type { PreSendCheck } from './SendQueue'

/** Messages that have not arrived for certain, by what they are about. */
const open = oncePerLogin(() => new Map<string, ImMessage>())

/**
 * Sends a message that a button writes. Where no answer comes, the same one goes out again when the person taps again:
 * another one could arrive beside it. One that was refused is written anew. `about` says what it is for, such as
 * "greet 5". `noteArrival` runs once it has arrived, however late.
 */
export async function sendWritten(
  about: string,
  write: () => ImMessage | null | Promise<ImMessage | null>,
  send: (message: ImMessage, check: PreSendCheck) => Promise<ApiResponse<ImMessage> | null>,
  noteArrival = () => {},
): Promise<ApiResponse<ImMessage> | null> {
  const messages = open()
  const message = messages.get(about) ?? (await write())
  if (!message) return null
  messages.set(about, message)
  // Without an answer it may go out later by itself: from then on, another tap asks for another one.
  const answer = await send(message, async (checked, afterwards) => {
    afterwards(() => {
      messages.delete(about)
      noteArrival()
    })
    return checked
  })
  if (!answer || !isUnanswered(answer)) messages.delete(about)
  return answer
}
