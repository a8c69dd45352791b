import { expect, onTestFinished, test, vi } from 'vitest'
import { routeHistory } from '../../testing/routeHistory'
import { clearStackTo, installRoutes } from '../core/navigation'
import { atHand, plainScreen } from '../core/Slot'
import { provideUserStore } from '../core/UserStore'
import { UserTokenModel } from '../models/session'
import splashPage from './SplashPage'

function start() {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const page = { load: atHand(plainScreen(() => null as never)) }
  installRoutes({
    '/splash': { load: atHand(splashPage), isAboutToGo: true },
    '/main_no_transition': page,
    '/login_no_transition': page,
    '/login': page,
  })
  return provideUserStore()
}

test('who is signed in has the main page behind the logo, which goes after its time', async () => {
  start().restore(UserTokenModel.of({ accessToken: 'x' }))
  const gone = vi.fn()
  void clearStackTo('/splash', { arguments: Promise.resolve() })!.then(gone)
  await vi.advanceTimersByTimeAsync(599)
  expect(routeHistory()).toEqual(['/main_no_transition', '/splash'])
  expect(gone).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(routeHistory()).toEqual(['/main_no_transition'])
  expect(gone).toHaveBeenCalled()
})

test('others find the login; so does who was signed out while the logo stood', async () => {
  const user = start()
  void clearStackTo('/splash', { arguments: Promise.resolve() })
  await vi.advanceTimersByTimeAsync(600)
  expect(routeHistory()).toEqual(['/login_no_transition'])
  user.restore(UserTokenModel.of({ accessToken: 'x' }))
  void clearStackTo('/splash', { arguments: Promise.resolve() })
  await vi.advanceTimersByTimeAsync(300)
  user.clearSession()
  void clearStackTo('/login')
  await vi.advanceTimersByTimeAsync(600)
  expect(routeHistory()).toEqual(['/login'])
})
