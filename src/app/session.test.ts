/*
 * Plays whole logins against a test cloud: signing in, restoring, expiring, being thrown out and
 * deleting the account. The tests check mainly that nothing of an ended login reaches the next
 * one, and that the person reads the right reason. Many of them hold back or lose the answer to a
 * chosen request, change the login meanwhile, and then let the answer come. Flags, throttles and
 * `isAppSeen` live in modules and outlast a test, so tests that depend on them set them back.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { openTestConnection } from '../../testing/openTestConnection'
import { openTestRoom } from '../../testing/openTestRoom'
import { routeHistory } from '../../testing/routeHistory'
import { startTestCloud } from '../../testing/startTestCloud'
import { destroyAccount, fetchSelfInfo } from '../account/accountApi'
import { checkAppVersion } from '../account/checkAppVersion'
import { refreshMyConfig } from '../account/ownUser'
import { restoreSession } from '../account/signIn/restoreSession'
import { LocalStore } from '../core/LocalStore'
import { clearStackTo, installRoutes } from '../core/navigation'
import { remoteFlags } from '../core/remoteFlags'
import { atHand, plainScreen } from '../core/Slot'
import { provide } from '../core/services'
import { cancelThrottle } from '../core/throttle'
import { nowInSeconds } from '../core/UserStore'
import { isAppSeen, noteChanged } from '../core/upToDate'
import { UserTokenModel } from '../models/session'
import { AppRequest } from '../net/AppRequest'
import { onLateAnswer } from '../net/lateAnswers'
import { onLoginExpired } from '../net/loginStatus'
import { whenDone } from '../net/whenDone'
import { enterRandomRoom } from '../room/party/enterRandomRoom'
import { RoomManager } from '../room/RoomManager'
import * as toasts from '../ui/toast'
import { endExpiredLogin, logout } from './logout'
import { runPostLoginTasks } from './runPostLoginTasks'

async function start(options?: { knowsRepeats: boolean }) {
  const cloud = await startTestCloud(options)
  // One empty screen serves both routes, as only the history of routes matters here.
  const page = { load: atHand(plainScreen(() => null as never)) }
  installRoutes({ '/login': page, '/main': page })
  void clearStackTo('/main')
  provide('SessionRoutines', { runPostLoginTasks, logout })
  // The throttle may still run from an earlier test and would then swallow the expiry that this
  // one waits for.
  cancelThrottle('expired_token')
  return cloud
}

test('after a login the person is known, and a start later is still in', async () => {
  const { signIn, user } = await start()
  const me = await signIn({ nickname: '小雨' })
  await runPostLoginTasks('phone')
  await user.session!.selfInfo.done
  expect(user.mineInfo.value?.nickname).toBe('小雨')
  expect(user.myConfig.value?.phoneNumber).toBe(me.phone)
  // Forgets the login in memory only. The stored token stays, so `restoreSession` finds what a new
  // start of the app would find.
  user.token.value = null
  restoreSession()
  expect(user.userId).toBe(me.id)
  logout()
  expect([user.token.value, user.myConfig.value, user.mineInfo.value]).toEqual([null, null, null])
  expect([LocalStore.get('user_token'), LocalStore.get('mine_info')]).toEqual([null, null])
  expect(routeHistory()).toEqual(['/login'])
})

test('what another device or tab changes in the settings is so here, too', async () => {
  const { signIn, user, world } = await start()
  const me = await signIn()
  onTestFinished(() => void (isAppSeen.value = true))
  await runPostLoginTasks('phone')
  const phoneHere = () => user.myConfig.value?.phoneNumber
  world.step(() => world.people.change(me.id, { phone: '13700000001' }))
  // Out of sight and back again: `openSeenWhile` then loads the settings anew. The second change
  // below comes by the other way, a note that `settings` have changed.
  isAppSeen.value = false
  isAppSeen.value = true
  await expect.poll(phoneHere).toBe('13700000001')
  world.step(() => world.people.change(me.id, { phone: '13700000002' }))
  noteChanged('settings')
  await expect.poll(phoneHere).toBe('13700000002')
})

// Each row gives the stored token, the access token after restoring, and whether the stored copy
// is still there. One that seems to have run out is not used but is kept, since the clock may be
// wrong; one without text is removed.
test.each([
  [
    'a token that ends now, by a clock that may be wrong',
    { accessToken: 'x', accessTokenExpireTime: nowInSeconds() },
    null,
    true,
  ],
  ['a token without text', { accessTokenExpireTime: nowInSeconds() + 99 }, null, false],
  ['a good token', { accessToken: 'x', accessTokenExpireTime: nowInSeconds() + 99 }, 'x', true],
])('%s', async (_, token, accessToken, isKept) => {
  const { user } = await start()
  LocalStore.put('user_token', UserTokenModel.of(token).toJson())
  restoreSession()
  expect(user.accessToken).toBe(accessToken)
  expect(LocalStore.get('user_token') !== null).toBe(isKept)
})

test('an unreadable token leaves the app signed out, and running', async () => {
  const { user, box } = await start()
  // Put straight into the box, past `LocalStore`, with a number where the token's text belongs.
  box.put('user_tokennull', { access_token: 5 })
  restoreSession()
  expect(user.isLoggedIn).toBe(false)
})

test('what the last account was still loading does not reach the next', async () => {
  const { signIn, user, hold } = await start()
  await signIn({ nickname: 'A' })
  // `hold` keeps back the answers to a path: `asked` resolves once the request has arrived, and
  // calling the release lets the answer go.
  const releases = ['/api/v1/user/conf', '/api/v1/user/self'].map(hold)
  const tasks = runPostLoginTasks('phone')
  await Promise.all(releases.map(({ asked }) => asked))
  logout()
  const b = await signIn({ nickname: 'B' })
  // The answers for A arrive while B is signed in. B has loaded nothing yet, so anything but
  // `null` below would have come from A.
  for (const release of releases) release()
  await tasks
  expect([user.mineInfo.value, user.myConfig.value]).toEqual([null, null])
  // Runs again for B because `isPostLoginStarted` belongs to the session and not to the app.
  await runPostLoginTasks('phone')
  await user.session!.selfInfo.done
  expect([user.mineInfo.value?.nickname, user.myConfig.value?.phoneNumber]).toEqual(['B', b.phone])
})

test('who signs out reads nothing of what they had asked for', async () => {
  const { signIn, hold } = await start()
  const toast = vi.spyOn(toasts, 'showToast')
  provide('RoomManager', new RoomManager())
  await signIn()
  const releases = ['/api/v1/room/random/choice', '/api/v1/user/self'].map(hold)
  const asked = [enterRandomRoom(), fetchSelfInfo().then(({ errorMessage }) => toasts.showToast(errorMessage))]
  // Signing out has to wait until both requests are under way, or there would be no answers left
  // to come too late.
  await Promise.all(releases.map(({ asked }) => asked))
  logout()
  for (const release of releases) release()
  await Promise.all(asked)
  expect(toast.mock.calls).toEqual([[''], ['']])
})

test('who leaves a registration and signs in as somebody else finds nothing of the first account', async () => {
  const { signIn, user } = await start()
  await signIn({ isRegistered: false })
  await refreshMyConfig()
  expect(user.myConfig.value).not.toBeNull()
  // Nobody calls `logout` in between: the second login itself has to drop the settings of the
  // first.
  const other = await signIn()
  expect([user.userId, user.myConfig.value]).toEqual([other.id, null])
})

test('a first start without an answer learns what there is once the server gives one', async () => {
  const { lose } = await start()
  remoteFlags.is_switch.value = null
  // The answer stays lost until `find` is called. `checkAppVersion` comes back all the same, and
  // the flag is learnt later without another call from here.
  const find = lose('/api/v1/common/version')
  await checkAppVersion()
  expect(remoteFlags.is_switch.value).toBeNull()
  find()
  await expect.poll(() => remoteFlags.is_switch.value).toBe(true)
})

// Only a change from a stored `false` to `true` ends the login here. With nothing stored the
// person stays in, since at a first start `initServices` reads the flag itself once the check is
// done.
test.each([
  { cached: null, forced: true, isIn: true, flag: true },
  { cached: false, forced: true, isIn: false, flag: true },
  { cached: true, forced: false, isIn: true, flag: false },
  { cached: false, forced: false, isIn: true, flag: false },
])('an update that is forced while the app runs ends the login: %j', async ({ cached, forced, isIn, flag }) => {
  const { signIn, user, world, hold } = await start()
  await signIn()
  world.step(() => world.facts.put('isUpdateForced', forced))
  if (cached !== null) {
    LocalStore.put('need_force_update', cached)
    for (const name of ['in_china_mainland', 'is_switch', 'show_sound_balloon'] as const) LocalStore.put(name, true)
  }
  const release = hold('/api/v1/common/version')
  const checked = checkAppVersion()
  if (cached !== null) {
    // The answer is still held back at this point, so this would hang if the check waited for the
    // server in spite of stored flags.
    await checked
    expect(remoteFlags.need_force_update.value).toBe(cached)
  }
  release()
  await checked
  // Polled, because with stored flags `checked` has resolved before the new answer is written.
  await expect.poll(() => LocalStore.get('need_force_update')).toBe(flag)
  expect(user.isLoggedIn).toBe(isIn)
})

test('who taps something once their login has expired reads that they have to sign in again', async () => {
  const { signIn, user } = await start()
  onLoginExpired(endExpiredLogin)
  const toast = vi.spyOn(toasts, 'showToast')
  provide('RoomManager', new RoomManager())
  await signIn()
  // Only the access token is changed: the app still takes itself for signed in, and the server is
  // the first to refuse.
  user.restore(user.token.peek()!.with({ accessToken: 'expired' }))
  await enterRandomRoom()
  // `endExpiredLogin` shows its toast from a timer, after the one for the failed request, so the
  // last call is the one that counts.
  await expect.poll(() => toast.mock.lastCall).toEqual(['请重新登录'])
})

// Each row gives what happens, all the toasts that may appear, and the step that causes it.
// Deleting the account is the person's own act and calls for no toast.
test.each<[string, toasts: string[], (test: Awaited<ReturnType<typeof openTestRoom>>) => unknown]>([
  ['is banned', ['请重新登录'], ({ command, me }) => command(['ban', me.phone])],
  ['deletes their account', [], () => whenDone(destroyAccount(), logout)],
  [
    'goes on on another device',
    ['你已在别处使用，房间已退出'],
    ({ origin, me, user }) =>
      openTestConnection({ url: origin, userId: me.id, token: user.accessToken!, device: 'tablet' }),
  ],
])('who %s while in a room reads %j', async (_, expected, happen) => {
  const test = await openTestRoom()
  provide('SessionRoutines', { runPostLoginTasks, logout })
  onLoginExpired(endExpiredLogin)
  cancelThrottle('expired_token')
  await runPostLoginTasks('phone')
  const room = await test.entered()
  const toast = vi.spyOn(toasts, 'showToast')
  await happen(test)
  await expect.poll(() => room.isClosed).toBe(true)
  // Leaves time for a toast too many: the list must match exactly, so a late second one fails the
  // test.
  await new Promise((soon) => setTimeout(soon, 300))
  expect(toast.mock.calls.flat()).toEqual(expected)
})

test.each([
  ['that is asked again', true],
  ['that is asked once', false],
])(
  'who has deleted their account, and got no answer, is not led back to it unawares: by a server %s',
  async (_, knowsRepeats) => {
    const { signIn, lose, origin, world } = await start({ knowsRepeats })
    const told: string[] = []
    onLoginExpired(endExpiredLogin)
    onLateAnswer(({ what }) => void told.push(what))
    const toast = vi.spyOn(toasts, 'showToast')
    const me = await signIn()
    // The server deletes the account but its answer never arrives, so the app gets `unclear` and
    // cannot know which it was.
    const mend = lose('/api/v1/user/destroy')
    // A short time limit, so that the request with the lost answer fails after 300 ms.
    AppRequest.init({ baseURL: origin, timeout: 300 })
    expect((await destroyAccount()).status).toBe('unclear')
    // On a busy machine the first question may run out of its short time.
    const isTold = async () => (await fetchSelfInfo()) && toast.mock.lastCall
    await expect.poll(isTold).toEqual(['账号应该已经注销了，重新登录会恢复'])
    mend()
    AppRequest.init({ baseURL: origin })
    // Signing in again brings the account back. A deletion repeated after this would destroy it a
    // second time.
    await signIn(me)
    await runPostLoginTasks('phone')
    // Gives a repeated request half a second to do its harm. Then `destroyedAt` must still be
    // `null`, and no late answer may have been told.
    await new Promise((soon) => setTimeout(soon, 500))
    expect([world.people.get(me.id)!.destroyedAt, told]).toEqual([null, []])
  },
)
