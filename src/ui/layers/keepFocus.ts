/**
 * Keeps the focus of whoever uses keys. What has it may close, be disabled or covered, and the browser would begin at the
 * top of the page again: it goes to what had it before, or else to the title. Returns what ends it.
 */
export function keepFocus(): () => void {
  const app = document.getElementById('app')!
  const life = new AbortController()
  const listening = { signal: life.signal, capture: true }
  /** What had the focus on each layer, the last one at the end. */
  const had = new WeakMap<Element, HTMLElement[]>()
  let frame = 0
  let isByKeys = false
  /** The tab key may lead out of the page, to the browser's own buttons. */
  let mayLeave = false

  /** A frame later: most code that closes something says itself where the focus goes. */
  const check = () => {
    if (!mayLeave && document.activeElement === document.body) frame ||= requestAnimationFrame(restore)
  }
  const restore = () => {
    frame = 0
    if (!isByKeys || document.activeElement !== document.body) return
    const layer = app.querySelector<HTMLElement>('.layer:not([inert])')
    if (!layer) return
    const before = had.get(layer)?.findLast(canHaveFocus)
    ;(before ?? startOf(layer)).focus({ preventScroll: true })
  }
  const changes = new MutationObserver(check)
  const remember = ({ target }: Event) => {
    mayLeave = false
    const layer = (target as HTMLElement).closest('.layer')
    if (!layer) return
    const others = (had.get(layer) ?? []).filter((one) => one !== target && one.isConnected)
    had.set(layer, [...others, target as HTMLElement].slice(-MOST_REMEMBERED))
  }
  const begin = ({ key }: KeyboardEvent) => {
    mayLeave = key === 'Tab'
    if (isByKeys || key !== 'Tab') return
    isByKeys = true
    changes.observe(app, { childList: true, subtree: true, attributeFilter: ['inert', 'disabled', 'class'] })
  }
  /** A frame takes the focus without `focusin`, and when it closes the window hears of no `focus` either. */
  const enterFrame = () => {
    if (document.activeElement instanceof HTMLIFrameElement) mayLeave = false
  }
  /** From another window. */
  const comeBack = () => {
    mayLeave = false
    if (isByKeys) check()
  }
  const end = () => {
    isByKeys = false
    changes.disconnect()
  }
  // Who uses a finger or a mouse needs none of it, and a phone's keyboard must stay down: it has no such key.
  addEventListener('keydown', begin, listening)
  addEventListener('pointerdown', end, listening)
  addEventListener('focusin', remember, listening)
  addEventListener('focus', ({ target }) => target === window && comeBack(), listening)
  addEventListener('blur', ({ target }) => target === window && enterFrame(), listening)
  addEventListener('focusout', () => isByKeys && queueMicrotask(check), listening)
  return () => {
    life.abort()
    changes.disconnect()
    cancelAnimationFrame(frame)
  }
}

const MOST_REMEMBERED = 20

export const canHaveFocus = (element: HTMLElement) =>
  element.isConnected &&
  !element.closest('[inert]') &&
  !element.matches(':disabled') &&
  (element.checkVisibility?.({ visibilityProperty: true }) ?? true)

/** The title of a page, or else the whole layer: where somebody begins who has just come. */
export function startOf(layer: HTMLElement): HTMLElement {
  const title = [...layer.querySelectorAll<HTMLElement>('h1, h2')].find(canHaveFocus)
  if (title) title.tabIndex = -1
  return title ?? layer
}
