/*
 * Runs the controllers for meeting people against a test cloud, without drawing any page. Each
 * test starts its own cloud and signs somebody in before it makes a controller, since the
 * controllers send real requests on behalf of that person. Lost and held requests stand for a bad
 * network, and polling waits for state that changes after an answer arrives. Controllers are
 * disposed of when their test finishes, also when it fails.
 */
import { expect, onTestFinished, test } from 'vitest'
import { livedInId, partnerId } from '../../../cloud/people/seededPeople'
import { dayOf } from '../../../cloud/time'
import { openTestConnection } from '../../../testing/openTestConnection'
import { startTestCloud } from '../../../testing/startTestCloud'
import { type Layer, layers } from '../../core/layers'
import { askAgain } from '../../core/reachability'
import { GLOBAL_NOTICE_GROUP } from '../../models/im'
import { FateMatchingController } from './FateMatchingController'
import { HandpickController } from './HandpickController'
import { SearchController } from './SearchController'

/**
 * Stands in for the layer of a page; `close` is the one method the controllers may call on it
 * here.
 */
const page = () => ({ close() {} }) as unknown as Layer

test('who has the app open stands first among those to meet, and whoever blocked somebody is not there', async () => {
  const { signIn, world, origin, user } = await startTestCloud()
  const bo = await signIn()
  const { connection, isConnected } = openTestConnection({
    url: origin,
    userId: bo.id,
    token: user.token.peek()!.imToken,
  })
  await isConnected()
  // Being connected is not all that is set up: the person also joins the group for global notices
  // before somebody else asks for the list.
  await connection.join(GLOBAL_NOTICE_GROUP)

  const me = await signIn()
  const people = new HandpickController()
  onTestFinished(() => people.dispose())
  const meetIds = async () => {
    await people.users.refresh()
    return people.users.loadedItems.value.map(({ userId }) => userId)
  }
  expect((await meetIds())[0]).toBe(bo.id)
  // The order of the two ids tells who blocked whom: here `bo` blocks the person who asks, and so
  // disappears from that person's list.
  world.step(() => world.blocks.put([bo.id, me.id], 1))
  const ids = await meetIds()
  expect(ids.length).toBeGreaterThan(10)
  expect(ids).not.toContain(bo.id)
  expect(ids).not.toContain(me.id)
})

test('fate draws three people, and keeps them where the next draw is refused: members have more', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const fate = new FateMatchingController(page())
  onTestFinished(() => fate.dispose())
  await expect.poll(() => fate.candidates.value.length).toBe(3)
  for (const percentage of fate.percentages.value) {
    expect(percentage).toBeGreaterThanOrEqual(80)
    expect(percentage).toBeLessThanOrEqual(97)
  }
  // The controller made the first draw by itself, so this loop brings the count to twelve. Each
  // round waits for a new array, compared by identity, before it asks again; otherwise draws would
  // overlap.
  for (let draw = 2; draw <= 12; draw++) {
    const before = fate.candidates.value
    fate.drawAgain()
    await expect.poll(() => fate.candidates.value).not.toBe(before)
  }
  const last = fate.candidates.value
  // The thirteenth draw is refused. The sheet for buying a membership opens, the same array of
  // candidates stays, and drawing has ended.
  fate.drawAgain()
  await expect.poll(() => layers.peek().map(({ name }) => name)).toEqual(['vip_buy_sheet'])
  expect([fate.candidates.value, fate.isDrawing.value]).toEqual([last, false])
  layers.peek()[0]!.close()
})

test('fate that could not be asked draws once it can be', async () => {
  const { signIn, lose } = await startTestCloud()
  await signIn()
  const mend = lose('/api/v1/user/match')
  const fate = new FateMatchingController(page())
  onTestFinished(() => fate.dispose())
  await new Promise((soon) => setTimeout(soon, 100))
  // The lost request has not turned into a failure: the controller still counts as drawing. Once
  // the path is mended, three people arrive without another call of `drawAgain`.
  expect([fate.candidates.value.length, fate.isDrawing.value]).toEqual([0, true])
  mend()
  await expect.poll(() => fate.candidates.value.length).toBe(3)
})

test('a draw that may be used up is not made again by itself', async () => {
  const { signIn, lose, world } = await startTestCloud({ knowsRepeats: false })
  const me = await signIn()
  const mend = lose('/api/v1/user/match')
  const fate = new FateMatchingController(page())
  onTestFinished(() => fate.dispose())
  await expect.poll(() => fate.isDrawing.value).toBe(false)
  askAgain()
  await new Promise((soon) => setTimeout(soon, 300))
  // The server has counted the draw although its answer was lost. Still being at 1 after
  // `askAgain` and a wait shows that nothing repeated the request, which could have cost a second
  // draw.
  expect(world.fateDraws.get([me.id, dayOf()])).toBe(1)
  expect(fate.failure.value).toBe('网络连接失败，请检查网络设置')
  mend()
  fate.drawAgain()
  await expect.poll(() => fate.candidates.value.length).toBe(3)
})

test('a number finds its owner; of two searches the later one counts', async () => {
  const { signIn, hold } = await startTestCloud()
  await signIn()
  const search = new SearchController(page())
  onTestFinished(() => search.dispose())
  // Folds the state into one value to compare: the data of a finished search, or else the name of
  // the stage it is in.
  const found = () => {
    const { value } = search.found
    return value.at === 'done' ? (value.answer?.data ?? null) : value.at
  }
  search.text.value = ' 12a '
  await search.searchByPublicId()
  expect(found()).toBe('idle')

  const release = hold('/api/v1/user/public/info')
  search.text.value = String(80_000_000 + livedInId)
  // Not awaited, so that two searches overlap. The number is read before the first pause inside
  // the method, so changing the text afterwards does not alter this request.
  const first = search.searchByPublicId()
  release()
  search.text.value = ` ${80_000_000 + partnerId} `
  await search.searchByPublicId()
  // Both searches must have ended before the check; otherwise an older answer that arrives late
  // and overwrites the newer one would go unnoticed.
  await first
  expect(found()).toMatchObject({ user: { userId: partnerId }, room: null })

  search.text.value = '7'
  await search.searchByPublicId()
  expect(found()).toMatchObject({ user: null, room: null })
  expect(layers.peek()).toEqual([])
})
