import './turnPhone.css'
import { tr } from '../core/translations'

/** Covers the app on a phone held sideways, where a page does not fit, and asks to turn it back. */
export const TurnPhone = () => (
  <div class="turn-phone" role="alert">
    <i />
    {tr('请把手机竖过来')}
  </div>
)
