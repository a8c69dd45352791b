/*
 * Walks the real routes through one session, leaving rooms in different ways, and reads from the
 * open layers whether the dialog came. The statistics are set so that the reasons for it are due;
 * what is left to decide is whether a room is still open and how long ago the dialog was shown.
 * The steps build on each other: the dialog that comes in the middle is what keeps the later ones
 * away.
 */
import { expect, onTestFinished, test } from 'vitest'
import { routeHistory } from '../../../testing/routeHistory'
import { startTestCloud } from '../../../testing/startTestCloud'
import { UserMotionStatistics } from '../../app/UserMotionStatistics'
import { layers } from '../../core/layers'
import { clearStackTo, installRoutes, navigateTo } from '../../core/navigation'
import { atHand, plainScreen } from '../../core/Slot'
import { provide } from '../../core/services'
import { FirstChargePopups } from './FirstChargePopups'
import { importFirstChargeDialog } from './showFirstChargeDialog'

test('the offer follows a room that was left, not one that led to the next, and once for all reasons', async () => {
  await importFirstChargeDialog()
  const { signIn } = await startTestCloud()
  await signIn()
  const statistics = new UserMotionStatistics()
  provide('UserMotionStatistics', statistics)
  const plain = { load: atHand(plainScreen(() => null as never)) }
  installRoutes({ '/main': plain, '/room': plain })
  void clearStackTo('/main')
  const popups = new FirstChargePopups()
  onTestFinished(() => {
    popups.dispose()
    statistics.dispose()
  })
  await popups.offerLoaded
  // Over the 30 seconds that `roomTime` needs. That trigger is used up by the first dialog, but
  // `giftNoMoney` would still be due afterwards, so at the end only the pause of ten minutes holds
  // it back.
  statistics.roomSeconds.value = 60
  statistics.shortOfDiamonds.value = true
  const top = () => layers.peek().at(-1)!

  void navigateTo('/room', { parameters: { id: '1' } })
  const first = top()
  void navigateTo('/room', { parameters: { id: '2' } })
  first.close()
  // Longer than the 500 ms between the closing of a page and the offer; a shorter wait would prove
  // nothing.
  await new Promise((over) => setTimeout(over, 700))
  expect(routeHistory()).toEqual(['/main', '/room?id=2'])

  top().close()
  await expect.poll(() => top().name).toBe('first_charge_dialog')
  top().close()
  // Returns at once because of the pause. If the dialog did open, this would wait until somebody
  // closed it.
  await popups.offer(['appLaunch']) // what greets after a start has waited for the page
  void navigateTo('/room', { parameters: { id: '3' } })
  top().close()
  await new Promise((over) => setTimeout(over, 700))
  expect(routeHistory()).toEqual(['/main'])
})
