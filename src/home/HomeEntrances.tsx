import { useRef } from 'preact/hooks'
import { find } from '../core/services'
import { tr } from '../core/translations'
import { AppButton } from '../ui/AppButton'
import { AppImage } from '../ui/picture/AppImage'
import { openFateMatching, openHandpicked, openKitchen } from './meet/entrances'

/** The buttons below the balloons, which lead to other people to meet. */
export function HomeEntrances() {
  // The server decides whether the kitchen is open, and how it looks. At the very first start its place is kept free until
  // then, and stays free without a kitchen: the others would move under a finger.
  const { value: config } = find('UserStore').mineConfig
  const hasPlace = useRef(config === null).current
  const kitchen = config?.emojiKitchen
  return (
    <nav class="absolute inset-x-20 bottom-24 flex gap-8">
      <Entrance picture="assets/images/home/fate_entrance.png" label={tr('缘分速配')} onTap={openFateMatching} />
      <Entrance picture="assets/images/home/rooms_entrance.png" label={tr('遇见心动')} onTap={openHandpicked} />
      {kitchen ? (
        <Entrance picture={kitchen} label={tr('表情厨房')} onTap={openKitchen} />
      ) : (
        hasPlace && <span class="flex-1 pl-10 @max-[374px]:pl-6" />
      )}
    </nav>
  )
}

const Entrance = ({ picture, label, onTap }: { picture: string; label: string; onTap: () => void }) => (
  <AppButton class="h-72 min-w-0 flex-1 justify-start overflow-hidden rounded-18 pl-10 @max-[374px]:pl-6" onTap={onTap}>
    {/* Large letters need the whole button: only the ground of the picture stays. */}
    <AppImage class="absolute inset-0 size-full object-right large:object-left" source={picture} />
    {/* Four Chinese signs make a square. Longer words stand over the picture. */}
    <span class="relative self-start py-10 text-start text-13 font-bold wrap-anywhere lang-zh:w-[2.3em] lang-zh:self-center lang-zh:text-15 lang-zh:leading-tight lang-zh:@max-[374px]:text-13">
      {label}
    </span>
  </AppButton>
)
