import { find } from '../../core/services'
import { firstChargeOffer } from './firstChargeOffer'
import { maybeShowFirstChargeDialog } from './maybeShowFirstChargeDialog'
import { FIRST_CHARGE_DIALOG, firstChargeCode } from './showFirstChargeDialog'

/** A start is an occasion for the offer as well. */
export const firstChargeReminder = {
  id: FIRST_CHARGE_DIALOG,

  async prepare() {
    await find('FirstChargeOccasions').known
    if (!firstChargeOffer()) return null
    await firstChargeCode() // waited for later, it would come over whatever has been opened meanwhile
    return () => maybeShowFirstChargeDialog('appLaunch')
  },
}
