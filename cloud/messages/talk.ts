import type { ImMessage } from '../../src/models/im'
import { addIntimacy } from '../intimacy/addIntimacy'
import { addExperience } from '../people/addExperience'
import type { World } from '../World'
import { noteWriting } from './greetings'
import { writeMessage } from './history'
import { hasList, messageFor } from './lists'

/** What an answer adds; who writes alone comes no closer. */
const CLOSER = 2

/** Puts a person's own words into the chat of both. With words two people come to know each other. */
export function talk(world: World, message: ImMessage) {
  const { sender, receiver } = message
  const last = messageFor(world, sender, world.conversations.get([sender, receiver])?.last ?? '')
  writeMessage(world, message)
  noteWriting(world, sender, receiver, message.time)
  const isAnswer = last?.sender === receiver && sender !== receiver && hasList(receiver)
  if (!isAnswer) return
  addIntimacy(world, sender, receiver, CLOSER)
  addExperience(world, sender, 1)
}
