import './spinner.css'
import { tr } from '../core/translations'

/** `isLate`: shows after 400 ms, so that what comes quickly does not flicker. */
export function Spinner({
  size = 28,
  isLate = false,
  isDark = true,
}: {
  size?: number
  isLate?: boolean
  isDark?: boolean
}) {
  return (
    <span
      class={`spinner ${isLate ? 'is-late' : ''}`}
      style={{ width: `${size}px`, height: `${size}px`, color: isDark ? '#fff' : '#9e9e9e' }}
      role="progressbar"
      aria-label={tr('加载中')}
    />
  )
}
