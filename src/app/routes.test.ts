import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { clearStackTo, installRoutes, navigateTo, routeHistory } from '../core/navigation'
import { atHand, plainScreen } from '../core/Slot'
import { routes } from './routes'

test('a second chat stands on the first, and what was opened between them is gone', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const load = atHand(plainScreen(() => null as never))
  installRoutes(Object.fromEntries(Object.entries(routes).map(([name, route]) => [name, { ...route, load }])))
  void clearStackTo('/main')
  void navigateTo('/chatDetails', { arguments: 1 })
  void navigateTo('/personal', { arguments: 2 })
  void navigateTo('/chatDetails', { parameters: { id: '3' } })
  expect(routeHistory()).toEqual(['/main', '/chatDetails', '/chatDetails?id=3'])
})
