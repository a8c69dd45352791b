import { tr } from '../../core/translations'
import { AppImage } from '../../ui/picture/AppImage'

/** How much charm gifts have brought somebody on their seat. */
export const CharmValueTag = ({ value }: { value: number }) => (
  <span
    class="order-2 flex h-14 items-center gap-2 rounded-7 bg-black/40 px-6 font-number text-11 leading-none text-[#ff8cd1]"
    aria-hidden={value === 0}
  >
    <AppImage source="assets/icons/heart_pink.png" width={14} height={14} alt={tr('魅力值')} />
    {value}
  </span>
)
