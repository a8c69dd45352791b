/*
 * Tests `GiftManager` against the test cloud, with spies counting what is really fetched. They
 * cover both things it keeps: the video files, which outlast the manager, and the list of effects,
 * which each new manager has to load again.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { effects } from '../../../cloud/gifts/effects'
import { startTestCloud } from '../../../testing/startTestCloud'
import { find } from '../../core/services'
import { GiftManager } from './GiftManager'

// The spies sit on shared objects such as `fetch` and `performance`; a clock left standing still
// would disturb the tests after it.
afterEach(() => void vi.restoreAllMocks())

const [rose] = effects
const size = rose!.video.length

/** How often each video was fetched. */
function countFetches() {
  const fetched = vi.spyOn(globalThis, 'fetch')
  return () => fetched.mock.calls.filter(([address]) => String(address).endsWith('rose.mp4')).length
}

test('a video is downloaded once, also after a restart; a damaged one is downloaded again', async () => {
  await startTestCloud()
  const count = countFetches()
  const manager = new GiftManager()
  // The list is still empty, so this loads it, which also starts the downloads in the background.
  await manager.getEffect(rose!.id)
  // Loading the list downloads all videos; who needs one meanwhile waits for the same download.
  const files = await Promise.all([manager.getEffectFile(rose!.id), manager.getEffectFile(rose!.id)])
  expect([files.map((file) => file.size), count()]).toEqual([[size, size], 1])

  // A new manager knows no effects and no running downloads. Only the stored file, whose MD5 still
  // fits, can spare it the second fetch.
  const restarted = new GiftManager()
  await restarted.reload()
  await restarted.getEffectFile(rose!.id)
  expect(count()).toBe(1)

  // The path has to match the one the manager builds from id and address. The content fails the
  // MD5 check, so the video is fetched a second time.
  await find('Files').write('/documents/giftEffect/1_rose.mp4', 'half a video')
  expect((await restarted.getEffectFile(rose!.id)).size).toBe(size)
  expect(count()).toBe(2)
})

test('on a full device the video is not stored, but plays', async () => {
  await startTestCloud()
  const manager = new GiftManager()
  await manager.reload()
  vi.spyOn(find('Files'), 'write').mockRejectedValue(new Error('QuotaExceededError'))
  expect((await manager.getEffectFile(rose!.id)).size).toBe(size)
})

test('an unknown effect is asked for again after a minute, not before', async () => {
  const { site } = await startTestCloud()
  const asked = vi.spyOn(site, 'fetch')
  const lists = () => asked.mock.calls.filter(([request]) => request.url.includes('resource/config')).length
  const manager = new GiftManager()
  await manager.reload()
  expect([await manager.getEffect(99), lists()]).toEqual([null, 1])
  // The list is now at least 60,000 ms old, which is no longer below the limit, so the unknown id
  // leads to a second request.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 60_000)
  expect([await manager.getEffect(99), lists()]).toEqual([null, 2])
})

test('who has tapped gifts without a network sees them play once there is one', async () => {
  const { lose } = await startTestCloud()
  const manager = new GiftManager()
  const restore = lose()
  // While the list is empty, each call loads it only as long as tries are left, at most three. The
  // last line shows that using them up offline is not final.
  for (const _ of 'abcd') expect(await manager.getEffect(rose!.id)).toBeNull()
  restore()
  await expect.poll(() => manager.getEffect(rose!.id)).not.toBeNull()
})
