/*
 * Checks how the configuration store loads, keeps and reloads its file, against a test cloud.
 * `start` also collects the log, so that a test can count complaints about a broken copy.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { setLogReceivers } from '../core/log'
import { find } from '../core/services'
import { AppRequest } from './AppRequest'
import { BusinessConfigStore } from './BusinessConfigStore'

async function start() {
  const cloud = await startTestCloud()
  const store = new BusinessConfigStore(`${cloud.origin}/settings/config.json`)
  const lines: string[] = []
  setLogReceivers({ crash: { addBreadcrumb: ({ message }) => lines.push(message) } })
  return { ...cloud, store, lines }
}

test('the rule picture is there once it was asked for, and the next start needs no network', async () => {
  const { store, origin } = await start()
  expect(store.intimacyRuleImg).toBeNull()
  await expect.poll(() => store.intimacyRuleImg).toBe(`${origin}/assets/images/relationship/intimacy_rule.svg`)
  // A second store with a dead address but the same cache file. `force` skips the copy at first,
  // so it is read only after the download has failed.
  const offline = new BusinessConfigStore('http://localhost:1/')
  await offline.load({ force: true })
  expect(offline.intimacyRuleImg).toBe(store.intimacyRuleImg)
})

// The first two throw while being read and are logged. An array is valid JSON but no object, so it
// is passed over without a complaint.
test.each([
  ['not JSON', 1],
  ['{"intimacy_rule_img": 5}', 1],
  ['[]', 0],
])('a kept copy that says %s gives way to a new one', async (text, complaints) => {
  const { store, lines } = await start()
  await find('Files').write(store.cacheFilePath, text)
  expect((await store.load())?.intimacyRuleImg).toContain('/assets/')
  expect(lines.filter((line) => line.startsWith('读取 COS 业务配置失败: ')).length).toBe(complaints)
})

test('the rule picture comes once there is a network, however often it was asked for without one', async () => {
  const { store, lose } = await start()
  const restore = lose()
  vi.useFakeTimers({ toFake: ['setTimeout'] }) // its own retries have failed as well
  // Four failures use up the three tries, and the retries they set sit on fake timers. So the
  // picture can come only if new tries are granted later.
  for (const _ of 'abcd') await store.load({ force: true })
  vi.useRealTimers()
  await AppRequest.get('/api/v1/user/conf')
  restore()
  await expect.poll(() => store.intimacyRuleImg).toContain('/assets/')
})
