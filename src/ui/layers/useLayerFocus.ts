import type { RefObject } from 'preact'
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks'

/** Where the keyboard and a screen reader stand: in the sheet or dialog that opens, and back again when it has gone. */
export function useLayerFocus(place: RefObject<HTMLElement | null>, isTop: boolean, isPage: boolean) {
  const left = useRef<Element | null>(null)

  useEffect(() => {
    if (isPage) return
    const title = place.current!.querySelector('h1, h2')?.textContent
    if (title) place.current!.setAttribute('aria-label', title)
    place.current!.focus({ preventScroll: true })
  }, [isPage, place])

  useLayoutEffect(() => {
    const { activeElement } = document
    if (!isTop) left.current = place.current!.contains(activeElement) ? activeElement : null
    // A text box would bring the phone's keyboard along.
    else if (left.current instanceof HTMLButtonElement) left.current.focus({ preventScroll: true })
  }, [isTop, place])
}
