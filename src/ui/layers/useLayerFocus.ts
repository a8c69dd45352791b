import type { RefObject } from 'preact'
import { useEffect, useLayoutEffect, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import { startOf } from './keepFocus'

/** Moves the focus into a sheet or dialog that opens, and back to where it was once that has closed. */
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
    const isInside = left instanceof HTMLElement && left !== place.current && place.current!.contains(left)
    // A text box would bring the phone's keyboard along.
    if (!isInside || left.matches('input, textarea')) return
    // Whoever tapped a button, and did not reach it by key, sees no frame around it later.
    const focusVisible = left.matches(':focus-visible')
    comeBack.current = () => left.focus({ preventScroll: true, focusVisible })
  }, [isTop, place])
}

const WHERE = { page: 'start', drawer: 'start', dialog: 'center', sheet: 'end' } as const

/** Brings what opens into a window that is so low that it scrolls (`theme.css`). Others are not asked to lay it out. */
export function useWindowScroll(place: RefObject<HTMLElement | null>, look: keyof typeof WHERE) {
  useLayoutEffect(() => {
    if (matchMedia('(not (pointer: coarse)) and (max-height: 359px)').matches)
      place.current!.scrollIntoView({ block: WHERE[look] })
  }, [place, look])
}

/** Names a sheet or a dialog for screen readers: by its title, its first words, or else as 更多. */
export function useDialogName(place: RefObject<HTMLElement | null>, isPage: boolean) {
  useEffect(() => {
    if (isPage) return
    const dialog = place.current!
    const tell = () => {
      const title = dialog.querySelector('h1, h2') ?? dialog.querySelector('p')
      dialog.setAttribute('aria-label', title?.textContent.trim() || tr('更多'))
    }
    tell()
    // The title may change once the server has answered.
    const changes = new MutationObserver(tell)
    changes.observe(dialog, { childList: true, characterData: true, subtree: true })
    return () => changes.disconnect()
  }, [isPage, place])
}

/** Moves the focus to the title of a new page, for screen readers, unless somebody types there already. */
export function usePageFocus(place: RefObject<HTMLElement | null>, isReady: boolean) {
  useEffect(() => {
    const page = place.current!
    const isInside = document.activeElement !== page && page.contains(document.activeElement)
    if (!isReady || page.inert || isInside) return
    startOf(page).focus({ preventScroll: true, focusVisible: false })
  }, [isReady, place])
}
