/*
 * Runs the child lock against a test cloud, from typing the password to the pages that end up on
 * the stack. `start` signs somebody in on the main page, `type` plays the keyboard, and
 * `closeLock` goes through both password pages. The tests then change one thing at a time: a
 * restart, another device, the store channel, a late answer or a missing network. Most checks
 * compare the whole route history, which also tells whether a main page is left under the lock.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { LOCK_1234 } from '../../../cloud/people/seededPeople'
import { installPages } from '../../../testing/installPages'
import { routeHistory } from '../../../testing/routeHistory'
import { startTestCloud } from '../../../testing/startTestCloud'
import { runPostLoginTasks } from '../../app/runPostLoginTasks'
import { loadDistributionChannel } from '../../core/device'
import { layers } from '../../core/layers'
import { clearStackTo, goBack, navigateTo } from '../../core/navigation'
import { remoteFlags } from '../../core/remoteFlags'
import { find, provide } from '../../core/services'
import { provideUserStore } from '../../core/UserStore'
import { AppRequest } from '../../net/AppRequest'
import { NetworkManager } from '../../net/NetworkManager'
import type { NetworkKind } from '../../platform/network'
import { refreshMyConfig } from '../ownUser'
import type { TeenagerModePasswordController } from './TeenagerModePasswordController'
import { isTeenModeOn } from './teenMode'

beforeEach(() => installPages())

/**
 * The returned `lock()` looks the person up in the cloud at each call, so it shows the present
 * state there; an empty string means no lock.
 */
async function start(lock = '') {
  const cloud = await startTestCloud()
  const me = await cloud.signIn({ teenLock: lock })
  void clearStackTo('/main')
  return { ...cloud, me, lock: () => cloud.world.people.get(me.id)!.teenLock }
}

/** As on the page in front: the last digit sends the code off. */
async function type(code: string) {
  const page = layers.peek().at(-1)!
  const lock = (await page.slot.ready) as TeenagerModePasswordController
  lock.password.value = code
  // Not awaited: moving on to the repeat page happens at once, but whatever hangs on the server's
  // answer has to be polled for.
  lock.submitIfComplete()
  return lock
}

/**
 * The second `type` finds the repeat page in front, as the first has already led there.
 */
async function closeLock(code = '1234') {
  void navigateTo('/teenagerModeSetPwd')
  await type(code)
  await type(code)
  await expect.poll(() => routeHistory()).toEqual(['/main', '/teenagerMode'])
}

const comeThrough = (channel: string) => loadDistributionChannel({ getChannel: async () => channel } as never)

/**
 * A new store with the old token acts as a fresh start: the list of locked accounts on the device
 * remains.
 */
const restart = (token: Parameters<ReturnType<typeof provideUserStore>['restore']>[0]) => {
  provideUserStore().restore(token)
  void clearStackTo('/main_no_transition')
}

test('the same four digits, typed twice, close the lock; nothing but they open it', async () => {
  const { lock } = await start()
  await refreshMyConfig()
  void navigateTo('/teenagerModeCreate')
  void navigateTo('/teenagerModeSetPwd')
  // Two digits are fewer than `PASSWORD_LENGTH`, so nothing is submitted.
  await type('12')
  expect(routeHistory().at(-1)).toBe('/teenagerModeSetPwd')
  await type('1234')
  const confirm = await type('1235')
  // 1235 differs from the 1234 handed over as the route's argument, so the field is emptied and
  // the cloud still has no lock.
  expect([confirm.password.value, routeHistory().at(-1), lock()]).toEqual(['', '/teenagerModeConfirm', ''])
  await type('1234')
  await expect.poll(() => routeHistory()).toEqual(['/main', '/teenagerMode'])
  expect(lock()).toBe(LOCK_1234)

  // Going back, opening another page and asking for a second main page must together leave the
  // stack as it was.
  goBack()
  void navigateTo('/setting')
  void navigateTo('/main', { preventDuplicates: false })
  expect(routeHistory()).toEqual(['/main', '/teenagerMode'])

  void navigateTo('/teenagerModeClose')
  const wrong = await type('4321')
  // The server refuses the code, so the field empties only with its answer. Waiting for that
  // matters: `submitIfComplete` ignores a code while one is being sent.
  await expect.poll(() => wrong.password.value).toBe('')
  expect(routeHistory().at(-1)).toBe('/teenagerModeClose')
  await type('1234')
  await expect.poll(() => routeHistory()).toEqual(['/main'])
  expect([lock(), isTeenModeOn()]).toEqual(['', false])
})

test('the lock holds after a restart without a network, and after signing out and in, for this account alone', async () => {
  const { user, me } = await start()
  await closeLock()
  const token = user.token.peek()!
  restart(token)
  // The lock stands alone here, because the guard turned the first page away before it opened.
  expect(routeHistory()).toEqual(['/teenagerMode'])
  find('UserStore').clearSession()
  restart(token.with({ userId: me.id + 1 }))
  expect(routeHistory()).toEqual(['/main_no_transition'])
  restart(token)
  expect(routeHistory()).toEqual(['/teenagerMode'])
})

test('a lock that was opened or closed on another device is so here once the settings come', async () => {
  // Only the cloud knows of this lock, so the device learns of it with the settings.
  const { me, world } = await start(LOCK_1234)
  void navigateTo('/setting')
  await refreshMyConfig()
  expect(routeHistory()).toEqual(['/teenagerMode'])
  world.step(() => world.people.change(me.id, { teenLock: '' }))
  await refreshMyConfig()
  // The stack was cleared for the lock, so no main page is left to go back to and a new one opens.
  expect(routeHistory()).toEqual(['/main_no_transition'])
})

test.each([
  ['official', false, '/teenagerMode'],
  ['google', true, '/teenagerMode'],
  ['google', false, '/main'],
])('through %s, in China: %s, a locked account lands on %s', async (channel, isInChina, page) => {
  // Registered before the channel changes, so that it is set back even when the test fails.
  onTestFinished(() => comeThrough('official'))
  await comeThrough(channel)
  remoteFlags.in_china_mainland.value = isInChina
  await start(LOCK_1234)
  await refreshMyConfig()
  expect(routeHistory()).toEqual([page])
})

test('settings that were asked for before the lock was closed do not open it', async () => {
  const { hold } = await start()
  const release = hold('/api/v1/user/conf')
  const asked = refreshMyConfig()
  // The request has to be under way before the lock closes, or its answer would not be an outdated
  // one.
  await release.asked
  await closeLock()
  release()
  await asked
  await refreshMyConfig()
  expect(routeHistory()).toEqual(['/main', '/teenagerMode'])
})

test('who signs in while the settings cannot be had meets the lock all the same', async () => {
  // Only `setInterval` is faked: the next try can be brought forward while other timers run on.
  vi.useFakeTimers({ toFake: ['setInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const { origin } = await start(LOCK_1234)
  AppRequest.init({ baseURL: 'http://localhost:1', timeout: 100 })
  await runPostLoginTasks('phone')
  expect(routeHistory()).toEqual(['/main'])
  AppRequest.init({ baseURL: origin })
  vi.advanceTimersByTime(15_000)
  await expect.poll(() => routeHistory()).toEqual(['/teenagerMode'])
})

test('who starts without a network meets the lock as soon as there is one', async () => {
  let kinds: readonly NetworkKind[] = []
  // Does nothing until the network manager subscribes and its listener takes this place.
  let tell = (_: readonly NetworkKind[]) => {}
  const { origin } = await start(LOCK_1234)
  const network = new NetworkManager({
    networks: async () => kinds,
    onNetworks: (hear) => {
      tell = hear
      return () => {}
    },
    isReachable: async () => kinds.length > 0,
    interfaceNames: async () => [],
  })
  onTestFinished(provide('NetworkManager', network))
  onTestFinished(() => network.dispose())
  AppRequest.init({ baseURL: 'http://localhost:1', timeout: 100 })
  await runPostLoginTasks('')
  expect(routeHistory()).toEqual(['/main'])
  AppRequest.init({ baseURL: origin })
  // Set before `tell`, since `networks` and `isReachable` read it when they are asked.
  kinds = ['wifi']
  tell(kinds)
  await expect.poll(() => routeHistory()).toEqual(['/teenagerMode'])
})
