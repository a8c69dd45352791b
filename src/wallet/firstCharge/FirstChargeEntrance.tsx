import './entrance.css'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { firstChargeOffer } from './firstChargeOffer'
import { showFirstChargeDialog } from './showFirstChargeDialog'

/** Leads to the offer for a first top-up, while there is one. */
export const FirstChargeEntrance = () =>
  firstChargeOffer() && (
    <AppButton class="appearing h-54 w-54 max-w-full" onTap={showFirstChargeDialog}>
      <AppImage class="absolute top-0 left-0" source="assets/images/first_charge/entrance.png" width={54} height={54} />
      <span class="absolute bottom-2 left-0 w-54 text-center text-11 leading-18 font-semibold text-[#d2410c]">
        {tr('首充')}
      </span>
    </AppButton>
  )

/** The same, floating at the right side of a page. */
export const FloatingFirstCharge = ({ class: place }: { class: string }) =>
  firstChargeOffer() && (
    <div class={`first-charge-floating ${place}`}>
      <FirstChargeEntrance />
    </div>
  )
