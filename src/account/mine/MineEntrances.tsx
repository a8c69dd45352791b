/*
 * Shows the row of four links on the own page, each a picture over a label. `MineEntrances` binds
 * them to the open methods of `MinePageController`, and `Entrance` draws one.
 */
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { MinePageController } from './MinePageController'

/**
 * Only the bag can carry a dot. `openBag` tells the `BackpackRedDot` service, whose `isShown` is
 * what `hasBagNews` refers to.
 */
export const MineEntrances = ({ mine }: { mine: MinePageController }) => (
  <nav class="mt-24 grid grid-cols-4">
    <Entrance label={tr('福利中心')} image="entrance_flzx" onTap={mine.openMissions} />
    <Entrance label={tr('功能许愿')} image="entrance_gnxy" onTap={mine.openFeedback} />
    <Entrance label={tr('装扮中心')} image="entrance_wdbb" onTap={mine.openShop} />
    <Entrance label={tr('我的背包')} image="entrance_zbzx" onTap={mine.openBag} hasNews={mine.hasBagNews.value} />
  </nav>
)

interface Props {
  label: string
  /**
   * The file name alone; `Entrance` adds the folder and the `.png`.
   */
  image: string
  onTap: () => unknown
  hasNews?: boolean
}

/**
 * `min-w-0` lets a column get narrower than its label, so that a long translation does not widen
 * one of the four.
 */
const Entrance = ({ label, image, onTap, hasNews }: Props) => (
  <AppButton
    class="min-w-0 flex-col justify-start gap-8 text-12 text-white/80 large:text-[4cqw] large:leading-tight"
    onTap={onTap}
  >
    <span class="relative">
      <AppImage source={`assets/images/mine/${image}.png`} width={56} height={56} />
      {hasNews && (
        <span class="absolute top-4 right-4 size-8 rounded-4 bg-danger" role="status" aria-label={tr('有新内容')} />
      )}
    </span>
    {label}
  </AppButton>
)
