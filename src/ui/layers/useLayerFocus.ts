import type { RefObject } from 'preact'
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'

/** What a screen reader calls a sheet or a dialog: its title, or its first words. One of choices alone has neither. */
export function useDialogName(place: RefObject<HTMLElement | null>, isPage: boolean) {
  useEffect(() => {
    if (isPage) return
    const dialog = place.current!
    const tell = () => {
      const title = dialog.querySelector('h1, h2') ?? dialog.querySelector('p')
      dialog.setAttribute('aria-label', title?.textContent || tr('更多'))
    }
    tell()
    // Whose letter it is comes with the answer.
    const changes = new MutationObserver(tell)
    changes.observe(dialog, { childList: true, characterData: true, subtree: true })
    return () => changes.disconnect()
  }, [isPage, place])
}

/** A screen reader goes on at the title of the page that has come. Whoever types there already is left alone. */
export function usePageFocus(place: RefObject<HTMLElement | null>, isReady: boolean) {
  useEffect(() => {
    const page = place.current!
    if (!isReady || page.inert || page.contains(document.activeElement)) return
    const title = [...page.querySelectorAll<HTMLElement>('h1, h2')].find(
      (heading) => heading.checkVisibility?.() ?? true,
    )
    if (title) title.tabIndex = -1
    const target = title ?? page
    target.focus({ preventScroll: true, focusVisible: false })
  }, [isReady, place])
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
