/*
 * Sends a sample of each custom message through `chatItems` and checks which ones are left to
 * `unknownItem`, the last entry of that list. The samples are filled with two people and a room of
 * the test cloud.
 */
import { expect, test } from 'vitest'
import { anyRoom, samples } from '../../../cloud/messages/sampleMessages'
import { startTestCloud } from '../../../testing/startTestCloud'
import { AccessoryText, type ChatCmd, isChatCmd } from '../../models/chatKinds'
import { ElementType, ImMessage } from '../../models/im'
import { writeJson } from '../../models/json'
import { unknownItem } from '../kinds/unknownItem'
import { chatItems } from './chatItems'

const custom = (cmd: string, data: unknown) =>
  ImMessage.of({ elementType: ElementType.custom, data: writeJson({ cmd, data }) })
/**
 * Takes the first item that accepts the message, as the chat does, so a kind counts as known only
 * if an entry before the last one claims it.
 */
const isKnown = (message: ImMessage) => chatItems.find((item) => item.isOf(message)) !== unknownItem

// They have pages of their own.
const NOTICES: readonly ChatCmd[] = ['moment_notice', 'new_user_notice', 'system_notice']

test('a chat knows each kind that can come to it, and says so of those that it does not', async () => {
  const { world } = await startTestCloud()
  const [from, to] = world.people.values().slice(-2)
  const pair = { from: from!, to: to!, room: anyRoom(world) }
  const unknown = Object.entries(samples)
    .filter(([cmd, sample]) => !isKnown(custom(cmd, sample(pair))))
    .map(([cmd]) => cmd)
  // The order counts too: `NOTICES` has to list its kinds as they follow each other in `samples`.
  expect(unknown.filter(isChatCmd)).toEqual(NOTICES)
  // A known `cmd` is not enough: the same kind with a type that no item accepts is unknown as
  // well.
  expect(isKnown(custom('accessory_text', AccessoryText.of({ text: '你好', type: 6 })))).toBe(false)
  expect(isKnown(custom('from_a_later_version', {}))).toBe(false)
  expect(isKnown(ImMessage.of({ elementType: ElementType.custom, data: 'no JSON' }))).toBe(false)
})
