import './turnPhone.css'
import { tr } from '../core/translations'

/** A phone that lies on its side has no room for a page and its bars: it asks to be turned back. */
export const TurnPhone = () => (
  <div class="turn-phone" role="alert">
    <i />
    {tr('请把手机竖过来')}
  </div>
)
