/*
 * Plays one login page through a forced update that comes and goes. The page opens while the
 * version answer is held and starts one-click login; the released answer then puts the update
 * dialog above it, and a later check takes the dialog away. The page must survive all this as the
 * same layer.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { installPages } from '../../../testing/installPages'
import { routeHistory } from '../../../testing/routeHistory'
import { startTestCloud } from '../../../testing/startTestCloud'
import { logout } from '../../app/logout'
import { LocalStore } from '../../core/LocalStore'
import { layers } from '../../core/layers'
import { clearStackTo } from '../../core/navigation'
import { type RemoteFlag, remoteFlags } from '../../core/remoteFlags'
import { provide } from '../../core/services'
import { checkAppVersion } from '../checkAppVersion'

test('whoever is about to sign in is asked for an update as long as the server forces one', async () => {
  const { hold, world } = await startTestCloud()
  installPages()
  provide('SessionRoutines', { runPostLoginTasks: async () => {}, logout })
  const dismissAuthView = vi.fn()
  // Never settles, so the controller stays waiting for a token. Its own dismissal after an answer
  // can't happen, and the one counted below comes from the change of flag.
  const requestToken = vi.fn(() => new Promise<never>(() => {}))
  const oneClick = { requestToken, dismissAuthView, renewPreGetToken() {}, destroy() {}, onSwitchButtonClick: null }
  onTestFinished(provide('OneClickLogin', oneClick))
  // All flags start as false, so the page begins with login and not with the dialog.
  for (const name of Object.keys(remoteFlags) as RemoteFlag[]) LocalStore.put(name, false)
  world.step(() => world.facts.put('isUpdateForced', true))
  const answer = hold('/api/v1/common/version')
  await checkAppVersion()
  void clearStackTo('/login')
  await expect.poll(() => requestToken.mock.calls.length).toBe(1)
  const [page] = layers.peek()

  // The flag turns true: the controller's effect ends `beginLogin`, which dismisses the one-click
  // page, and then asks for the update.
  answer()
  await expect.poll(routeHistory).toEqual(['/login', 'force_update_dialog'])
  expect(layers.peek()[0]).toBe(page)
  expect(dismissAuthView).toHaveBeenCalledOnce()

  world.step(() => world.facts.put('isUpdateForced', false))
  await checkAppVersion()
  await expect.poll(routeHistory).toEqual(['/login'])
  expect(layers.peek()[0]).toBe(page)
  // The first request came with the page, the second when the flag went back and `beginLogin` ran
  // again.
  expect(requestToken).toHaveBeenCalledTimes(2)
})
