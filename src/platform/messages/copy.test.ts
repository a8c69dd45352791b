/*
 * Lets two people act at random in two tabs each, with connections cut in between, and then
 * compares the device's store with the service. Every step picks a person and a tab, and either
 * says something or does one of the deeds to a message that tab has heard. When all work is over,
 * history and conversations from the service are the measure for the stored ones, and for the
 * unread count in the other tab.
 */
import { expect, test } from 'vitest'
import { startLogin } from '../../../cloud/people/logins'
import { addPerson } from '../../../cloud/people/people'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startTestCloud } from '../../../testing/startTestCloud'
import type { ImMessage } from '../../models/im'

const STEPS = 250

type Tab = ReturnType<typeof openTestConnection>

const oneOf = <T>(all: readonly T[]): T => all[Math.floor(Math.random() * all.length)]!

/** What people do with their messages, and what happens to their connections. */
const deeds: readonly ((tab: Tab, peer: number, message: ImMessage) => unknown)[] = [
  ({ connection }, peer, { number }) => connection.markRead(peer, number),
  ({ connection }, _, message) => connection.recall(message),
  ({ connection }, peer, message) => connection.removeMessages(peer, [message]),
  ({ connection }, peer) => connection.pinConversation(peer, Math.random() < 0.5),
  ({ connection }, peer) => Math.random() < 0.3 && connection.removeConversation(peer),
  ({ connection }) => Object(connection).socket.io.engine?.close(),
]

/**
 * Walks from the newest page to older ones, each time passing the last message found. Only an
 * empty page ends it, not a short one.
 */
async function allPages(ask: (before?: ImMessage) => Promise<readonly ImMessage[]>) {
  const found: ImMessage[] = []
  for (let page: readonly ImMessage[]; (page = await ask(found.at(-1))).length > 0; ) found.push(...page)
  // Who took their words back keeps them on the device.
  return found.map(({ number, data, revoker }) => [number, revoker ? '' : data, revoker])
}

test('whatever two people do in two tabs each, over connections that break, each device keeps what the service has', async () => {
  const { world, origin: url } = await startTestCloud()
  const join = (nickname: string) => {
    const { id: userId } = world.step(() => addPerson(world, { nickname, isRegistered: true }))
    const token = world.step(() => startLogin(world, userId))
    return { userId, tabs: [1, 2].map(() => openTestConnection({ url, userId, token })) }
  }
  const [mei, bo] = [join('梅'), join('博')]
  await Promise.all([...mei.tabs, ...bo.tabs].map((tab) => tab.isConnected()))
  const sides = [
    [mei, bo.userId],
    [bo, mei.userId],
  ] as const

  const work: unknown[] = []
  for (let at = 0; at < STEPS; at++) {
    const [me, peer] = oneOf(sides)
    const tab = oneOf(me.tabs)
    // Only numbered messages have reached the service, so only they can be read or recalled there.
    const known = tab.heard.map(({ message }) => message).filter(({ number }) => number > 0)
    // Even steps always write, which makes at least 125 messages; odd ones do a deed once
    // something is known.
    work.push(known.length > 0 && at % 2 ? oneOf(deeds)(tab, peer, oneOf(known)) : tab.say(peer, `${at}`))
    // Steps don't wait for the work before them, so that requests overlap with each other and with
    // cuts.
    await new Promise((soon) => setTimeout(soon, 10 * Math.random()))
  }
  await Promise.all(work)
  // One of the last deeds may have cut a connection, and the comparison needs them back.
  await Promise.all([...mei.tabs, ...bo.tabs].map((tab) => tab.isConnected()))

  for (const [{ tabs }, peer] of sides) {
    const [{ connection }, other] = tabs as [Tab, Tab]
    const held = await allPages(async (before) => (await connection.history(peer, before)).data!)
    await expect.poll(() => allPages((before) => connection.stored(peer, before))).toEqual(held)
    const { conversations } = (await connection.conversations('')).data!
    await expect.poll(() => connection.storedConversations()).toEqual(conversations)
    // Each person has a single peer, so the first conversation holds the whole count. If it was
    // removed, the list is empty and 0 is expected.
    await expect.poll(() => other.state.unread.chats).toBe(conversations[0]?.unread ?? 0)
  }
})
