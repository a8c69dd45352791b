/*
 * Two people write 500 messages each to the other at the same time while the cloud makes trouble,
 * and every message is sent until the service confirms it. Then both must have heard all 1,000 in
 * the same order. Last, each opens a new connection, where the store and the service's history
 * must both give that same list.
 */
import { expect, test } from 'vitest'
import { startLogin } from '../../../cloud/people/logins'
import { addPerson } from '../../../cloud/people/people'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startKillableCloud } from '../../../testing/startKillableCloud'
import { mergeMessages } from '../../im/page/mergeMessages'
import { ElementType, ImCode, type ImMessage } from '../../models/im'

const EACH = 500

test('1,000 messages, both ways, outlive cut connections and killed clouds: each is there once, and in order', async () => {
  const cloud = await startKillableCloud((world) => {
    const join = (nickname: string) => {
      const userId = addPerson(world, { nickname, isRegistered: true }).id
      return { userId, token: startLogin(world, userId) }
    }
    return { mei: join('梅'), bo: join('博') }
  })
  const open = (who: { userId: number; token: string }) => ({
    ...who,
    ...openTestConnection({ ...who, url: cloud.url }),
  })
  const [mei, bo] = [open(cloud.mei), open(cloud.bo)]
  await Promise.all([mei.isConnected(), bo.isConnected()])
  type Person = typeof mei

  async function write(me: Person, to: Person) {
    for (let at = 0; at < EACH; at++) {
      // Written once, outside the retry loop, so that all attempts carry the same message. The
      // next is written only after this one is done, which fixes each writer's order.
      const message = me.write(to.userId, `${me.userId} ${at}`)
      for (let isDone = false; !isDone; ) {
        // send() counts its waiting from `time`. With the old time, a message retried for more
        // than 15 s would no longer wait for a cut line.
        const sending = me.connection.send(message.with({ time: Date.now() }))
        await cloud.makeTrouble(50)
        isDone = (await sending).code === ImCode.done
      }
    }
  }
  await Promise.all([write(mei, bo), write(bo, mei)])
  // Makes sure the run really was disturbed; without trouble the checks below would prove little.
  expect(cloud.countTroubles()).toBeGreaterThan(5)

  // Coming closer, they hear from the service as well.
  const isText = ({ elementType }: ImMessage) => elementType === ElementType.text
  const textsOf = (messages: readonly ImMessage[], reader: number) =>
    mergeMessages([], messages.filter(isText), reader).map(({ data }) => data)
  const heardBy = ({ heard, userId }: Person) =>
    textsOf(
      heard.map(({ message }) => message),
      userId,
    )
  await expect.poll(() => [heardBy(mei).length, heardBy(bo).length]).toEqual([2 * EACH, 2 * EACH])
  const all = heardBy(mei)
  for (const { userId } of [mei, bo]) {
    // The space ends the id: without it, texts of person 12 would also count for person 1.
    const own = all.filter((text) => text.startsWith(`${userId} `))
    expect(own).toEqual(Array.from({ length: EACH }, (_, at) => `${userId} ${at}`))
  }
  expect(heardBy(bo)).toEqual(all)

  for (const [me, peer] of [[mei, bo] as const, [bo, mei] as const]) {
    me.connection.dispose()
    const { connection } = open(me)
    // The store is asked first, before history() can fill it with pages from the service.
    for (const pageOf of [
      connection.stored,
      async (...asked: [number, ImMessage?]) => (await connection.history(...asked)).data!,
    ]) {
      const found: ImMessage[] = []
      for (let page: readonly ImMessage[]; (page = await pageOf(peer.userId, found.at(-1))).length > 0; ) {
        // Pages run from new to old, so the texts are reversed before they are compared.
        found.push(...page)
      }
      expect(
        found
          .filter(isText)
          .map(({ data }) => data)
          .reverse(),
      ).toEqual(all)
    }
  }
})
