/*
 * Shows the first-charge offer in a dialog with a close button, as tabs or side by side.
 */
import './firstCharge.css'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { FirstChargeProduct } from '../../models/payment'
import { WithClose } from '../../ui/layers/WithClose'
import { FirstChargeController } from './FirstChargeController'
import { SideBySideOffer } from './SideBySideOffer'
import { TabbedOffer } from './TabbedOffer'

/**
 * The controller decides the layout once, from the offer's type, and both layouts work on that
 * same controller. Closing goes through it as well.
 */
export default screen(
  (dialog: Layer<FirstChargeProduct>) => new FirstChargeController(dialog),
  (charge) => (
    <WithClose class="text-page" icon="assets/icons/close_circular_gray.png" onClose={charge.close}>
      <h2 class="sr-only">{tr('首充特惠')}</h2>
      {charge.hasTabs ? <TabbedOffer charge={charge} /> : <SideBySideOffer charge={charge} />}
    </WithClose>
  ),
)
