import { isPage, layers } from '../../core/layers'
import { goBack } from '../../core/navigation'
import { canHaveFocus } from './keepFocus'

/** What keys do on every page, beside those of the browser. Returns what ends it. */
export function watchKeys(): () => void {
  const hear = (event: KeyboardEvent) => {
    // Whoever has answered a key has said so.
    if (event.defaultPrevented || event.isComposing || event.altKey || event.metaKey) return
    if (event.ctrlKey) {
      if (leaveList(event)) event.preventDefault()
    } else if (event.key === 'Escape') close()
    else if (chooseBeside(event) || scroll(event)) event.preventDefault()
  }
  addEventListener('keydown', hear)
  return () => removeEventListener('keydown', hear)
}

/** What Escape closes: a sheet, a dialog, or a panel on a page. No page: what is written there would be lost. */
function close() {
  const top = layers.peek().at(-1)
  if (top && (!isPage(top) || top.closePanel)) goBack()
}

const STEPS: Readonly<Record<string, number>> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }

/** Arrows choose the tab or the radio button beside the one that has the focus. */
function chooseBeside({ key, target }: KeyboardEvent): boolean {
  const from = (target as Element).closest('[role="tab"], [role="radio"]')
  const group = from?.closest('[role="tablist"], [role="radiogroup"]')
  if (!group || !(key in STEPS)) return false
  const all = [...group.querySelectorAll<HTMLElement>(`[role="${from!.role}"]:not(:disabled)`)]
  const next = all.at((all.indexOf(from as HTMLElement) + STEPS[key]!) % all.length)!
  next.focus()
  next.click()
  return true
}

/** How far each key scrolls: in lines, in screens, or to an end. */
const SCROLLS: Readonly<Record<string, (area: Element) => number>> = {
  ArrowUp: () => -40,
  ArrowDown: () => 40,
  PageUp: ({ clientHeight }) => -0.9 * clientHeight,
  PageDown: ({ clientHeight }) => 0.9 * clientHeight,
  ' ': ({ clientHeight }) => 0.9 * clientHeight,
  Home: ({ scrollHeight }) => -scrollHeight,
  End: ({ scrollHeight }) => scrollHeight,
}
const TAKES_KEYS = 'input, textarea, select, iframe, [role="listbox"]'
const TAKES_SPACE = 'button, [role="button"]'
const doesScroll = (area: Element) => area.scrollHeight > area.clientHeight + 1 && area.clientHeight > 0

/** Scrolls the list that fills the page, wherever on it the focus is. Inside of a list the browser does so itself. */
function scroll({ key, shiftKey, target }: KeyboardEvent): boolean {
  const distance = SCROLLS[key]
  const from = target as Element
  if (!distance || from.closest(TAKES_KEYS) || (key === ' ' && from.closest(TAKES_SPACE))) return false
  for (let area = from.closest('.scroll-area'); area; area = area.parentElement!.closest('.scroll-area'))
    if (doesScroll(area)) return false
  const [largest] = [...document.querySelectorAll('.layer:not([inert]) .scroll-area:not([inert] *)')]
    .filter((area) => doesScroll(area) && (area.checkVisibility?.({ visibilityProperty: true }) ?? true))
    .sort((one, other) => other.clientHeight * other.clientWidth - one.clientHeight * one.clientWidth)
  largest?.scrollBy({ top: distance(largest) * (key === ' ' && shiftKey ? -1 : 1) })
  return !!largest
}

const CONTROLS = 'button, input, textarea, iframe, [tabindex="0"]'

/** Ctrl+End and Ctrl+Home lead out of a list: with the tab key one would walk through all of it, and more would come. */
function leaveList({ key, target }: KeyboardEvent): boolean {
  const list = (target as Element).closest('.list-rows')?.closest('.scroll-area')
  if (!list || (key !== 'End' && key !== 'Home')) return false
  const isBeyond = (control: Element) =>
    !list.contains(control) &&
    !!(
      list.compareDocumentPosition(control) &
      (key === 'End' ? Node.DOCUMENT_POSITION_FOLLOWING : Node.DOCUMENT_POSITION_PRECEDING)
    )
  const controls = [...list.closest('.layer')!.querySelectorAll<HTMLElement>(CONTROLS)].filter(isBeyond)
  const next = key === 'End' ? controls.find(canHaveFocus) : controls.findLast(canHaveFocus)
  next?.focus()
  return !!next
}
