import './guide.css'
import { tr } from '../../core/translations'
import { AppImage } from '../../ui/picture/AppImage'

/** Says once that balloons can be caught. A tap near the hand catches one. */
export const BalloonTapHint = ({ onTap }: { onTap: (isNear: boolean) => void }) => (
  <div
    class="balloon-tap-hint"
    role="button"
    tabIndex={0}
    onKeyDown={({ key }) => key === 'Enter' && onTap(true)}
    onClick={({ target }) => onTap((target as Element).closest('.balloon-tap-place') !== null)}
  >
    <div class="balloon-tap-place">
      <AppImage class="guide-hand" source="assets/images/home/balloon_send_guide_hand.png" width={56} height={56} />
      <p class="guide-words">{tr('点一个热气球，看看谁给你写了信')}</p>
    </div>
  </div>
)
