import './firstCharge.css'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { FirstChargeProduct } from '../../models/payment'
import { ImageButton } from '../../ui/AppButton'
import { FirstChargeController } from './FirstChargeController'
import { SideBySideOffer } from './SideBySideOffer'
import { TabbedOffer } from './TabbedOffer'

export default screen(
  (dialog: Layer<FirstChargeProduct>) => new FirstChargeController(dialog),
  (charge) => (
    <div class="flex flex-col items-center gap-20 text-page">
      {charge.hasTabs ? <TabbedOffer charge={charge} /> : <SideBySideOffer charge={charge} />}
      <ImageButton
        source="assets/icons/close_circular_gray.png"
        label={tr('关闭')}
        class="size-44"
        imageSize={40}
        onTap={charge.close}
      />
    </div>
  ),
)
