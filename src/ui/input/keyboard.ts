import { LocalStore } from '../../core/LocalStore'
import { type ReadonlySignal, reactive } from '../../core/reactive'
import { KeyboardGauge } from './KeyboardGauge'

const height = reactive(0)
/** Assumed until a keyboard was seen on this device. */
const DEFAULT_HEIGHT = 280

/**
 * How high the phone's keyboard stands; 0 while it is down. The app ends where the keyboard begins: sheets, dialogs and
 * whatever stands at the foot of a page are above it without asking.
 */
export const keyboardHeight: ReadonlySignal<number> = height

/** Its height when it was last up: a panel that swaps places with it is as high. */
export const lastKeyboardHeight = () => height.peek() || LocalStore.get('keyboard_height') || DEFAULT_HEIGHT

/** Whether a keyboard comes up here at all: at a desk none does. */
export const hasSeenKeyboard = () => LocalStore.get('keyboard_height') !== null

/** `onMouseDown` for what lies around a text field: a button that takes the focus would close the keyboard. */
export function keepKeyboardOpen(event: MouseEvent) {
  if (!(event.target as Element).closest('input, textarea')) event.preventDefault()
}

const isTyping = () => document.activeElement?.matches('input, textarea, iframe') ?? false

/** Keeps `keyboardHeight` true, and makes the app as high as what the keyboard leaves free. Returns what ends it. */
export function watchKeyboard(): () => void {
  const [view, root] = [window.visualViewport, document.documentElement]
  const app = document.getElementById('app')
  if (!view || !app || !matchMedia('(pointer: coarse)').matches) return () => {}
  const gauge = new KeyboardGauge()

  const look = () => {
    // Fingers that enlarge the page make the view smaller as well.
    const [width, free] = [Math.round(view.width * view.scale), Math.round(view.height * view.scale)]
    const keyboard = gauge.measure({ width, height: free, isTyping: isTyping() })
    if (keyboard !== height.peek()) change(keyboard, free)
    if (keyboard > 0) requestAnimationFrame(showField)
  }
  // A panel takes its place before the app becomes higher, and leaves it after the app has become lower. Each needs a
  // layout of its own: Safari lays out the app before what is in it, and scrolls a list that is higher for a moment.
  const change = (keyboard: number, free: number) => {
    if (keyboard < height.peek()) height.value = keyboard
    void app.clientHeight
    root.style.setProperty('--free', keyboard > 0 ? `${free}px` : '')
    void app.clientHeight
    height.value = keyboard
  }
  // A frame later: reading sizes at once would lay out a page that is still empty.
  requestAnimationFrame(look)
  // An iPhone may push the page up once more, after it has told how much of it is left.
  const stay = () => height.peek() > 0 && view.offsetTop > 0 && view.scale < 1.01 && scrollTo(0, 0)
  view.addEventListener('resize', look)
  view.addEventListener('scroll', stay)
  return () => {
    view.removeEventListener('resize', look)
    view.removeEventListener('scroll', stay)
  }
}

function showField() {
  LocalStore.put('keyboard_height', height.peek())
  // Some browsers push the page up for their keyboard, although the app has become lower already.
  scrollTo(0, 0)
  document.activeElement?.scrollIntoView({ block: 'nearest' })
}
