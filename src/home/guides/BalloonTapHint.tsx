import './guide.css'
import { tr } from '../../core/translations'
import { isWithin } from '../sky/isWithin'

/** The first hint, that balloons can be tapped. It darkens everything but them. */
export const BalloonTapHint = ({ isShown }: { isShown: boolean }) => (
  <>
    <div class={`balloon-tap-dark ${isShown ? 'is-shown' : ''}`} />
    <p class="balloon-tap-place" aria-live="polite">
      {isShown && <span class="tip-bubble appearing">{tr('点一个热气球，看看谁给你写了信')}</span>}
    </p>
  </>
)

/** Whether a tap was on the words of the hint: it then counts as one on a balloon. */
export const isAtTapHint = (x: number, y: number) => isWithin(document.querySelector('.balloon-tap-place')!, x, y)
