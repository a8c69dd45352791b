import type { RefObject } from 'preact'
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'

/** What a screen reader calls a sheet or a dialog: its title, or its first words. One of choices alone has neither. */
export function useDialogName(place: RefObject<HTMLElement | null>, content: string, isPage: boolean) {
  useEffect(() => {
    if (isPage) return
    const title = place.current!.querySelector('h1, h2') ?? place.current!.querySelector('p')
    place.current!.setAttribute('aria-label', title?.textContent || tr('更多'))
  }, [content, isPage, place])
}

/** Where the keyboard and a screen reader stand: in the sheet or dialog that opens, and back again when it has gone. */
export function useLayerFocus(place: RefObject<HTMLElement | null>, isTop: boolean, isPage: boolean) {
  const comeBack = useRef(() => {})

  useEffect(() => {
    if (isPage) return
    place.current!.focus({ preventScroll: true })
  }, [isPage, place])

  useLayoutEffect(() => {
    if (isTop) return comeBack.current()
    comeBack.current = () => {}
    const left = document.activeElement
    // A text box would bring the phone's keyboard along.
    if (!(left instanceof HTMLButtonElement) || !place.current!.contains(left)) return
    // Who tapped a row sees no frame around it, whatever was typed meanwhile.
    const focusVisible = left.matches(':focus-visible')
    comeBack.current = () => left.focus({ preventScroll: true, focusVisible })
  }, [isTop, place])
}
