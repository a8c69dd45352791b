/*
 * Checks with the real route table that `shownId` recognises a page that is already open, whether
 * it was named by a number, a record or a link parameter.
 */
import { expect, test } from 'vitest'
import { routeHistory } from '../../testing/routeHistory'
import { startTestCloud } from '../../testing/startTestCloud'
import { clearStackTo, installRoutes, navigateTo } from '../core/navigation'
import { atHand, plainScreen } from '../core/Slot'
import { MomentModel } from '../models/moment'
import { routes } from './routes'

test('whom or what a page is for decides whether it is open already, however it is named', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const load = atHand(plainScreen(() => null as never))
  // Keeps each route's own `shownId` but swaps its loader for an empty screen, so no real page is
  // loaded.
  installRoutes(Object.fromEntries(Object.entries(routes).map(([name, route]) => [name, { ...route, load }])))
  void clearStackTo('/main')
  void navigateTo('/chatDetails', { arguments: 1 })
  void navigateTo('/personal', { arguments: 1, parameters: { scene: '私聊' } })
  void navigateTo('/momentDetail', { arguments: MomentModel.of({ id: 7 }) })
  void navigateTo('/personal', { arguments: 2 })
  void navigateTo('/momentDetail', { arguments: 7 })
  void navigateTo('/chatDetails', { parameters: { id: '1' } })
  // Moment 7 and chat 1 were each opened twice: they stand here once, moved to the top.
  expect(routeHistory()).toEqual([
    '/main',
    '/personal?scene=%E7%A7%81%E8%81%8A',
    '/personal',
    '/momentDetail',
    '/chatDetails',
  ])
})
