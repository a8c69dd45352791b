/*
 * Runs the splash page on fake timers with stub pages around it, and reads the route history to
 * see what lies on the stack. Each test restores a session or leaves it out, opens the splash with
 * an already resolved promise as its arguments, and moves the clock by hand.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { routeHistory } from '../../testing/routeHistory'
import type { Layer } from '../core/layers'
import { clearStackTo, installRoutes } from '../core/navigation'
import { OneShot } from '../core/OneShot'
import { atHand, type Load, plainScreen } from '../core/Slot'
import { provideUserStore } from '../core/UserStore'
import { UserTokenModel } from '../models/session'
import splashPage from './SplashPage'

/**
 * Installs the routes and returns the user store, so that a test can sign in before it opens the
 * splash. `load` replaces only the main page's code.
 */
function start(load: Load<Layer> = atHand(plainScreen(() => null as never))) {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const page = { load: atHand(plainScreen(() => null as never)) }
  installRoutes({
    '/splash': { load: atHand(splashPage), isAboutToGo: true },
    '/main_no_transition': { load },
    '/login_no_transition': page,
    '/login': page,
  })
  return provideUserStore()
}

test('who is signed in has the main page behind the logo, which goes after its time', async () => {
  start().restore(UserTokenModel.of({ accessToken: 'x' }))
  const gone = vi.fn()
  void clearStackTo('/splash', { arguments: Promise.resolve() })!.then(gone)
  // The logo stands for 600 ms: at 599 both pages are on the stack, and one millisecond later only
  // the main page is left.
  await vi.advanceTimersByTimeAsync(599)
  expect(routeHistory()).toEqual(['/main_no_transition', '/splash'])
  expect(gone).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(routeHistory()).toEqual(['/main_no_transition'])
  expect(gone).toHaveBeenCalled()
})

test.each([
  ['is there', (code: OneShot<any>) => code.complete({ default: plainScreen(() => null as never) })],
  ['is known to be missing', (code: OneShot<any>) => code.complete(Promise.reject(new TypeError('Failed to fetch')))],
])('the logo stands until the code of the main page %s', async (_, settle) => {
  // Stays open until `settle` is called, so the test decides when the code of the main page
  // arrives or fails.
  const code = new OneShot<any>()
  start(() => code.done).restore(UserTokenModel.of({ accessToken: 'x' }))
  void clearStackTo('/splash', { arguments: Promise.resolve() })
  // Well past the 600 ms, which shows that the time alone does not take the logo away.
  await vi.advanceTimersByTimeAsync(2000)
  expect(routeHistory()).toEqual(['/main_no_transition', '/splash'])
  settle(code)
  await vi.advanceTimersByTimeAsync(0)
  expect(routeHistory()).toEqual(['/main_no_transition'])
})

test('others find the login; so does who was signed out while the logo stood', async () => {
  const user = start()
  void clearStackTo('/splash', { arguments: Promise.resolve() })
  await vi.advanceTimersByTimeAsync(600)
  expect(routeHistory()).toEqual(['/login_no_transition'])
  user.restore(UserTokenModel.of({ accessToken: 'x' }))
  void clearStackTo('/splash', { arguments: Promise.resolve() })
  await vi.advanceTimersByTimeAsync(300)
  // Signed out at 300 ms, with the main page already behind the logo. Opening '/login' closes the
  // splash, whose timer must then change nothing: '/login_no_transition' would otherwise replace
  // '/login'.
  user.clearSession()
  void clearStackTo('/login')
  await vi.advanceTimersByTimeAsync(600)
  expect(routeHistory()).toEqual(['/login'])
})
