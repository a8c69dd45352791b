import './spinner.css'
import { tr } from '../core/translations'

/** Has the colour of the text around it. `isLate`: shows after 400 ms, so that what comes quickly does not flicker. */
export const Spinner = ({ size = 28, isLate = false }: { size?: number; isLate?: boolean }) => (
  <span
    class={`spinner ${isLate ? 'is-late' : ''}`}
    style={{ width: `${size}px`, height: `${size}px` }}
    role="progressbar"
    aria-label={tr('加载中')}
  />
)
