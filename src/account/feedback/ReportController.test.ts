/*
 * Drives `ReportController` against a test cloud, from the address of the page to the record that
 * ends up in `world.feedback`. `start` signs in, puts a fake gallery in place and builds the
 * controller; `fill` then supplies the reason and description, so that only the evidence and the
 * address differ between tests.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Layer } from '../../core/layers'
import { find, provide } from '../../core/services'
import type { GalleryAsset } from '../../platform/gallery'
import { ReportController } from './ReportController'
import { reportRoute } from './reportRoute'

const screenshot = {
  title: 'screen.png',
  // The random text gives each call other bytes, although every pick in these tests is this same
  // object.
  thumbnail: async () => new Blob([Uint8Array.from([0xff, 0xd8, 0xff]), String(Math.random())]),
} as unknown as GalleryAsset

async function start(address: string = reportRoute('user', 1005)) {
  const cloud = await startTestCloud()
  await cloud.signIn()
  // Read by the fake gallery at the moment of choosing, so `choose` can set how many pictures come
  // back each time.
  let chosen = [screenshot]
  provide('Gallery', { choose: async () => chosen })
  const page = new Layer(address, undefined, { load: null as never })
  const report = new ReportController(page)
  onTestFinished(() => report.dispose())
  const choose = async (count: number) => {
    chosen = Array(count).fill(screenshot)
    // `add.value` is null once there is no room, and this call would then throw: use `choose` only
    // while pictures still fit.
    await report.evidence.add.value!()
  }
  return { ...cloud, report, choose }
}

function fill(report: ReportController) {
  // The last of the seven reasons: its index is 6, so the server gets `type: 7`. The spaces around
  // the description are there to be trimmed.
  report.selectReason('其他原因')
  report.description.value = '  骗子  '
}

// The empty id in the second address is not made of digits, so it is sent as null, whereas a
// missing id would become 0.
test.each([
  [reportRoute('moment', 77), { sceneType: 4, sceneId: 77 }],
  ['/report?type=4&id=', { sceneType: 4, sceneId: null }],
])('a report of %s needs no screenshot', async (address, reported) => {
  const { report, world } = await start(address)
  fill(report)
  await report.submit()
  expect(world.feedback.values()).toMatchObject([
    { kind: 'report', type: 7, content: '骗子', picList: [], ...reported },
  ])
})

// Neither address has a known type, so both fall back to a user with id 0, and the 5 is dropped. A
// user needs evidence, which is why the first submit sends nothing.
test.each(['/report', '/report?type=7&id=5'])('%s names nobody, and is still heard', async (address) => {
  const { report, choose, world } = await start(address)
  fill(report)
  await report.submit()
  expect(world.feedback.count()).toBe(0)
  await choose(1)
  await report.submit()
  expect(world.feedback.values()).toMatchObject([{ sceneType: 1, sceneId: 0 }])
})

test('nine pictures and no more; they are deleted with the page', async () => {
  const { report, choose } = await start()
  await choose(7)
  // 7 and 5 would make 12; the list stops at nine.
  await choose(5)
  expect([report.evidence.items.value.length, report.evidence.add.value]).toEqual([9, null])
  report.evidence.remove(report.evidence.items.value[3]!)
  await choose(1)
  expect(report.evidence.items.value.length).toBe(9)
  report.dispose()
  // `dispose` is not awaited, so the files may take a moment to go.
  await expect.poll(() => find('Files').list('/tmp')).toEqual([])
})

test('nothing is sent once the page has gone', async () => {
  const { report, choose, world, hold } = await start()
  fill(report)
  await choose(2)
  // Holding the token request keeps the upload unfinished until the page is disposed of. `sent` is
  // awaited before counting, since a count of 0 would prove nothing while the submit is still
  // running.
  const release = hold('/api/v1/user/upload/token')
  const sent = report.submit()
  report.dispose()
  release()
  await sent
  expect(world.feedback.count()).toBe(0)
})
