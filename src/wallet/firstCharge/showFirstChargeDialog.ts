/*
 * Opens the dialog with the offer at hand, or asks the server first if none is known yet. If there
 * is still none, a toast tells why. The name of the dialog serves both to open it and to find out
 * whether it is on the stack.
 */
import { isRouteOnStack } from '../../core/navigation'
import { tr } from '../../core/translations'
import type { FirstChargeProduct } from '../../models/payment'
import { openDialog } from '../../ui/layers/open'
import { showToast } from '../../ui/toast'
import { askForFirstChargeOffer, firstChargeOffer } from './firstChargeOffer'

export const importFirstChargeDialog = () => import('./FirstChargeDialog')
export const FIRST_CHARGE_DIALOG = 'first_charge_dialog'

export const isFirstChargeOpen = () => isRouteOnStack(FIRST_CHARGE_DIALOG)

/** The offer for a first top-up. Settles when it has gone. */
export async function showFirstChargeDialog() {
  if (!firstChargeOffer()) {
    const { errorMessage, isSuccess } = await askForFirstChargeOffer()
    if (!firstChargeOffer()) return showToast(isSuccess ? tr('当前暂无首充活动') : errorMessage)
  }
  // Read again, as the request may have brought it. Another call may also have opened the dialog
  // during the wait, and a second one must not lie over it.
  const offer = firstChargeOffer()
  if (!offer || isFirstChargeOpen()) return
  await openDialog<FirstChargeProduct, void>(FIRST_CHARGE_DIALOG, importFirstChargeDialog, offer, {
    isDismissible: false,
    outlivesPage: true,
  })
}
