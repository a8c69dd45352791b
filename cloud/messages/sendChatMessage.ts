import type { ImMessage } from '../../src/models/im'
import { addIntimacy } from '../intimacy/addIntimacy'
import { addExperience } from '../people/addExperience'
import type { World } from '../World'
import { storeMessage } from './chatHistory'
import { isGreeting, noteWriting } from './greetings'
import { hasList, messageFor } from './messageLogs'

/** The intimacy that an answer adds. Messages without an answer add none. */
const INTIMACY_OF_ANSWER = 2

/** Sends what somebody has written. Answers bring the two closer; what `say.ts` sends does not. */
export function sendChatMessage(world: World, message: ImMessage) {
  const { sender, receiver } = message
  const last = messageFor(world, sender, world.conversations.get([sender, receiver])?.last ?? '')
  const greets = isGreeting(world, message)
  storeMessage(world, message)
  if (greets) noteWriting(world, sender, receiver, message.time)
  const isAnswer = last?.sender === receiver && sender !== receiver && hasList(receiver)
  if (!isAnswer) return
  addIntimacy(world, sender, receiver, INTIMACY_OF_ANSWER)
  addExperience(world, sender, 1)
}
