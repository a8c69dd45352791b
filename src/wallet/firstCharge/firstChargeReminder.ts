import { find } from '../../core/services'
import { firstChargeOffer } from './firstChargeOffer'
import { FIRST_CHARGE_DIALOG, importFirstChargeDialog } from './showFirstChargeDialog'

/** Shows the offer for a first top-up after the app has started. */
export const firstChargeReminder = {
  id: FIRST_CHARGE_DIALOG,

  async prepare() {
    await find('FirstChargePopups').offerLoaded
    if (!firstChargeOffer()) return null
    await importFirstChargeDialog() // loaded later, it could open over a page that was opened meanwhile
    return () => find('FirstChargePopups').offer(['appLaunch'])
  },
}
