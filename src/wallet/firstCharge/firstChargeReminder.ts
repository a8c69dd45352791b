import { find } from '../../core/services'
import { firstChargeOffer } from './firstChargeOffer'
import { maybeShowFirstChargeDialog } from './maybeShowFirstChargeDialog'

/** A start is an occasion for the offer as well. */
export const firstChargeReminder = {
  id: 'first_charge_dialog',

  async prepare() {
    await find('FirstChargeOccasions').known
    return firstChargeOffer() && (() => maybeShowFirstChargeDialog('appLaunch'))
  },
}
