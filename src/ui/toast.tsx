import './toast.css'
import { reactive } from '../core/reactive'

const SHOWN_MS = 2000
const LEAVING_MS = 300

const toast = reactive<{ id: number; text: string; place: ToastPlace; isLeaving: boolean } | null>(null)
let last = 0
let timer: ReturnType<typeof setTimeout> | undefined

/** `below-bar` leaves the title of a page free that has just opened. */
type ToastPlace = 'top' | 'below-bar'

/**
 * Tells the outcome of an action, above everything, for two seconds. A new toast replaces the one shown. Without a text,
 * as for a cancelled request, there is nothing to tell.
 */
export function showToast(text: string, place: ToastPlace = 'top') {
  if (!text) return
  clearTimeout(timer)
  toast.value = { id: ++last, text, place, isLeaving: false }
  timer = setTimeout(dismissToast, SHOWN_MS)
}

function hideToast() {
  clearTimeout(timer)
  toast.value = null
}

function dismissToast() {
  const shown = toast.peek()
  if (!shown || shown.isLeaving) return
  clearTimeout(timer)
  toast.value = { ...shown, isLeaving: true }
  timer = setTimeout(hideToast, LEAVING_MS)
}

export function ToastView() {
  const shown = toast.value
  return (
    <div class={`toast-place ${shown?.place === 'below-bar' ? 'is-below-bar' : ''}`} role="status">
      {shown && (
        <button
          type="button"
          key={shown.id}
          class={`toast text-center ${shown.isLeaving ? 'is-leaving' : ''}`}
          onClick={dismissToast}
        >
          <span>{shown.text}</span>
        </button>
      )}
    </div>
  )
}
