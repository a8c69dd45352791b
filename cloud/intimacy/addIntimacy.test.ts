/*
 * Follows the start time of an acquaintance through `intimacyOf`: from old messages, past the
 * removal of both chats, to a reset of the closeness to 0.
 */
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { removeConversation } from '../messages/chatHistory'
import { messageOf } from '../messages/say'
import { sendChatMessage } from '../messages/sendChatMessage'
import { addPerson } from '../people/people'
import { daysAgo } from '../time'
import { addIntimacy, intimacyOf, setIntimacy } from './addIntimacy'

test('two people know each other since their first words, also when these are deleted, until they part', async () => {
  const { world } = await startTestCloud()
  const [she, he] = ['她', '他'].map((nickname) => world.step(() => addPerson(world, { nickname }).id)) as [
    number,
    number,
  ]
  const since = () => intimacyOf(world, she, he).startTime
  const [first, answer] = [daysAgo(30), daysAgo(29)]
  world.step(() => {
    sendChatMessage(world, messageOf(world, she, he, { data: '你好', time: first }))
    sendChatMessage(world, messageOf(world, he, she, { data: '你好呀', time: answer }))
    // Has to run before the chats are removed, as `metAt` is taken from the first message in the
    // history. The 20 points also reach the first level, below which `startTime` would be 0 here.
    addIntimacy(world, she, he, 20)
    for (const [reader, peer] of [
      [she, he],
      [he, she],
    ] as const)
      removeConversation(world, reader, peer)
  })
  expect(since()).toBe(first)
  world.step(() => {
    // Zero points overwrite `metAt` with the present; the points added next find that row and
    // leave it alone.
    setIntimacy(world, she, he, 0)
    addIntimacy(world, she, he, 20)
  })
  expect(since()).toBeGreaterThan(answer)
})
