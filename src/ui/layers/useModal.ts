import type { RefObject } from 'preact'
import { useEffect, useRef } from 'preact/hooks'

/**
 * For what covers a page without being a layer. While it is open, keys and screen readers reach nothing else on the
 * page, and Escape closes it. Then the focus goes back to where it was.
 */
export function useModal(place: RefObject<HTMLElement | null>, isOpen: boolean, close: () => void) {
  const leave = useRef(close)
  leave.current = close

  useEffect(() => {
    if (!isOpen) return
    const box = place.current!
    const before = document.activeElement
    // Whoever walks by keys goes on seeing where they are.
    const focusVisible = before?.matches(':focus-visible')
    const covered = othersOnPage(box).filter((element) => !element.inert)
    for (const element of covered) element.inert = true
    box.focus({ preventScroll: true })
    const closeOnEscape = (event: KeyboardEvent) => {
      // A sheet that lies over it goes first.
      if (event.key !== 'Escape' || event.isComposing || box.closest('[inert]')) return
      event.preventDefault()
      leave.current()
    }
    addEventListener('keydown', closeOnEscape, { capture: true })
    return () => {
      removeEventListener('keydown', closeOnEscape, { capture: true })
      for (const element of covered) element.inert = false
      // A text box would bring the phone's keyboard along.
      if (before instanceof HTMLButtonElement) before.focus({ preventScroll: true, focusVisible })
    }
  }, [isOpen, place])
}

/** Everything else on the same page. */
function othersOnPage(element: HTMLElement): HTMLElement[] {
  const parent = element.parentElement!
  const others = [...parent.children].filter((child): child is HTMLElement => child !== element)
  return parent.matches('.layer') ? others : [...others, ...othersOnPage(parent)]
}
