import './guide.css'
import { tr } from '../../core/translations'
import { isWithin } from '../sky/isWithin'

/** Says once that balloons can be caught: all but them lies in the dark. */
export const BalloonTapHint = ({ isShown }: { isShown: boolean }) => (
  <>
    <div class={`balloon-tap-dark ${isShown ? 'is-shown' : ''}`} />
    <p class="balloon-tap-place" aria-live="polite">
      {isShown && <span class="tip-bubble appearing">{tr('点一个热气球，看看谁给你写了信')}</span>}
    </p>
  </>
)

/** Whoever taps the words wants what they say. */
export const isAtTapHint = (x: number, y: number) => isWithin(document.querySelector('.balloon-tap-place')!, x, y)
