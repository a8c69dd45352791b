import { tr } from '../core/translations'
import { AppButton } from '../ui/AppButton'
import { AppImage } from '../ui/picture/AppImage'
import { openFateMatching, openHandpicked } from './meet/entrances'

/** Ways to meet people, at the foot of the sky. */
export const HomeEntrances = () => (
  <nav class="absolute inset-x-20 bottom-18 flex gap-8">
    <Entrance picture="assets/images/home/fate_entrance.png" label={tr('缘分速配')} onTap={openFateMatching} />
    <Entrance picture="assets/images/home/rooms_entrance.png" label={tr('遇见心动')} onTap={openHandpicked} />
  </nav>
)

const Entrance = ({ picture, label, onTap }: { picture: string; label: string; onTap: () => void }) => (
  <AppButton class="h-72 flex-1 justify-start! overflow-hidden rounded-18 pl-14" onTap={onTap}>
    <AppImage class="absolute inset-0 size-full" source={picture} />
    <span class="relative max-w-[60%] text-start text-15 leading-tight font-bold">{label}</span>
  </AppButton>
)
