import './guide.css'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'

/** Where one writes a balloon. A hand points at it where that is not known yet. */
export const BalloonSendGuide = ({ isGuiding, onTap }: { isGuiding: boolean; onTap: () => void }) => (
  <AppButton
    class="absolute! right-20 bottom-108 flex-col gap-4 text-12 font-medium [text-shadow:0_1px_4px_#0008]"
    onTap={onTap}
  >
    {isGuiding && (
      <>
        <span class="guide-light" />
        <span class="guide-words is-above">{tr('写给天空，等一个回应')}</span>
        <AppImage
          class="guide-hand is-beside"
          source="assets/images/home/balloon_send_guide_hand.png"
          width={48}
          height={48}
        />
      </>
    )}
    <AppImage source="assets/images/home/balloon_send_button.png" width={56} height={56} />
    {tr('写一封信')}
  </AppButton>
)
