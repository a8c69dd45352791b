/*
 * Plays a chat between two people against a test cloud, with texts from both sides and random
 * events in between, and then compares two lists. One is what the page shows, the other is the
 * history read afresh from the service. Steps are started without waiting for the one before, so
 * they overlap; only at the end is everything awaited. The events are drawn at random, so no two
 * runs need be alike.
 */
import { expect, onTestFinished, test } from 'vitest'
import { sayAnythingFor } from '../../../cloud/messages/say'
import { startLogin } from '../../../cloud/people/logins'
import { addPerson } from '../../../cloud/people/people'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startTestCloud } from '../../../testing/startTestCloud'
import type { Layer } from '../../core/layers'
import { find } from '../../core/services'
import type { ImMessage } from '../../models/im'
import { writeMessage } from '../writeMessage'
import { MessagePageController } from './MessagePageController'

/**
 * A third of the steps, up to 83, draw one of the six events, so each comes about 14 times. That
 * deletes the conversation about three times and lets the flood of 1100 texts come once or twice.
 */
const STEPS = 250

const oneOf = <T>(all: readonly T[]): T => all[Math.floor(Math.random() * all.length)]!
// Whoever recalls a message still has its text; the service has not.
const look = ({ number, data, revoker }: ImMessage) => [number, revoker ? '' : data, revoker]

test('whatever happens to a chat while it is open, it shows what the service has', async () => {
  const { world, user, origin: url, signIn } = await startTestCloud()
  const me = await signIn({ nickname: '梅' })
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  const { id } = world.step(() => addPerson(world, { nickname: '博', isRegistered: true }))
  const bo = openTestConnection({ url, userId: id, token: world.step(() => startLogin(world, id)) })
  await bo.isConnected()
  await bo.say(me.id, '你好')

  const service = find('ImConversationService')
  const isConnected = () => expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  await isConnected()
  const page = new MessagePageController({ arguments: id, parameters: {} } as unknown as Layer)
  onTestFinished(() => page.dispose())
  const events: readonly ((message: ImMessage) => unknown)[] = [
    (message) => service.revokeMessage(message),
    (message) => service.deleteMessages(id, [message]),
    () => page.older.loadMore(),
    () => find('ImManager').read(null, async (connection) => Object(connection).socket.io.engine?.close()),
    () => Math.random() < 0.2 && service.deleteConversation(id),
    // So many that `onMissedTooMuch` is called.
    () =>
      Math.random() < 0.1 &&
      world.step(() => {
        for (let at = 0; at < 1100; at++) sayAnythingFor(world, id, me.id, { data: `${at}` })
      }),
  ]

  const work: unknown[] = []
  for (let at = 0; at < STEPS; at++) {
    // Read anew at each step, as an event needs a message that the page shows now. With none
    // there, Bo writes instead.
    const messages = page.messages.value
    if (at % 3 === 0) work.push(page.send(writeMessage(id, { data: `梅 ${at}` })))
    else if (at % 3 === 1 || messages.length === 0) work.push(bo.say(me.id, `博 ${at}`))
    else work.push(oneOf(events)(oneOf(messages)))
    await new Promise((soon) => setTimeout(soon, 10 * Math.random()))
  }
  // An event may have closed the socket, so the connection is awaited once more before the failed
  // texts go out again.
  await Promise.all(work)
  await isConnected()
  // On a busy machine some sends time out.
  for (const message of page.messages.value) if (message.status === 'failed') await page.send(message)

  const held: ImMessage[] = []
  // Each page starts from the oldest message held so far, and an empty one ends the loop. `held`
  // therefore runs from newest to oldest, and is turned round for the comparison.
  for (let next: readonly ImMessage[]; (next = (await service.historyPage(id, held.at(-1))).data!).length > 0; ) {
    held.push(...next)
  }
  const shown = async () => {
    // One that fails is tried again, as its reader would.
    while (['more', 'failed'].includes(page.older.end.value.at)) await page.older.loadMore()
    return page.messages.value.map(look)
  }
  // Polled, since changes may still be on their way to the page after all the work has ended.
  await expect.poll(shown).toEqual(held.toReversed().map(look))
})
