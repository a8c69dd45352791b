/*
 * Checks how this tab reacts when another one changes the stored login or child lock. `inOtherTab`
 * plays that other tab by feeding changes into the box with `takeChange`, and the tests then look
 * at the user id and the route history.
 */
import { expect, test } from 'vitest'
import { installPages } from '../../testing/installPages'
import { routeHistory } from '../../testing/routeHistory'
import { startTestCloud } from '../../testing/startTestCloud'
import { LocalStore } from '../core/LocalStore'
import { clearStackTo, navigateTo } from '../core/navigation'
import { provide } from '../core/services'
import { followOtherTabs } from './followOtherTabs'
import { logout } from './logout'
import { runPostLoginTasks } from './runPostLoginTasks'

/** Two people who have signed in on this device, one after the other, and the tab of the second. */
async function start() {
  const { user, box, signIn, ...cloud } = await startTestCloud()
  provide('SessionRoutines', { runPostLoginTasks, logout })
  installPages()
  followOtherTabs()
  const first = await signIn()
  // Taken before the second sign-in replaces it in the store; the other tab later signs in with
  // this token.
  const token = user.token.peek()!
  const second = await signIn()
  // Once these tasks have started, the session no longer counts as registering; until then
  // `followLogin` would ignore every change.
  await runPostLoginTasks('')
  void clearStackTo('/main')
  // `undefined` stands for a removed entry. The lock list names the second account, which is the
  // one signed in here.
  const inOtherTab = {
    signIn: () => box.takeChange('user_tokennull', token.toJson()),
    signOut: () => box.takeChange('user_tokennull', undefined),
    lock: (isOn: boolean) => box.takeChange('teen_mode_accountsnull', isOn ? [second.id] : []),
  }
  return { ...cloud, user, first, inOtherTab, signIn }
}

test('who signs out in one tab is out in all, and in again as whoever signs in next', async () => {
  const { user, first, inOtherTab } = await start()
  inOtherTab.signOut()
  // A user id of 0 means that nobody is signed in.
  expect([user.userId, routeHistory()]).toEqual([0, ['/login']])
  inOtherTab.signIn()
  expect([user.userId, routeHistory()]).toEqual([first.id, ['/main']])
  // `followLogin` starts these tasks without awaiting them, so the test waits here to keep them
  // from running on after its end.
  await user.session!.postLogin.done
})

test('a login that was made in another tab replaces the own one, and outlives it', async () => {
  const { user, first, inOtherTab } = await start()
  void navigateTo('/setting')
  inOtherTab.signIn()
  expect([user.userId, routeHistory()]).toEqual([first.id, ['/main']])
  // Ending the own login must not remove the newer one that the other tab has stored.
  expect(LocalStore.get('user_token')?.user_id).toBe(first.id)
  await user.session!.postLogin.done
})

test('who is registering is left alone, and takes nobody else’s login away', async () => {
  const { user, inOtherTab, signIn, first } = await start()
  logout()
  // An account that is not registered has not started its post-login tasks, so `followLogin`
  // returns early on both changes.
  const newcomer = await signIn({ isRegistered: false })
  inOtherTab.signOut()
  inOtherTab.signIn()
  expect(user.userId).toBe(newcomer.id)
  logout()
  // The newcomer's login was not stored, so signing out here has to leave the first person's in
  // place.
  expect(LocalStore.get('user_token')?.user_id).toBe(first.id)
})

test('a child lock that turns in one tab turns in all', async () => {
  const { inOtherTab } = await start()
  void navigateTo('/setting')
  inOtherTab.lock(true)
  // The lock page replaces the whole stack, so `/setting` is gone and does not return when the
  // lock is lifted.
  expect(routeHistory()).toEqual(['/teenagerMode'])
  inOtherTab.lock(false)
  expect(routeHistory()).toEqual(['/main_no_transition'])
})
