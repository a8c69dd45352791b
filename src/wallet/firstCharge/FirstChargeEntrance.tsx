import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import { firstChargeOffer } from './firstChargeOffer'
import { showFirstChargeDialog } from './showFirstChargeDialog'

/** Leads to the offer for a first top-up, while there is one. */
export const FirstChargeEntrance = ({ class: place = '' }: { class?: string }) =>
  firstChargeOffer() && (
    <div class={`appearing ${place}`}>
      <AppButton class="size-54" onTap={showFirstChargeDialog}>
        <AppImage class="absolute inset-0" source="assets/images/first_charge/entrance.png" width={54} height={54} />
        <span class="absolute inset-x-0 bottom-2 text-center text-11 leading-[18px] font-semibold text-[#d2410c]">
          {tr('首充')}
        </span>
      </AppButton>
    </div>
  )
