import type { RefObject } from 'preact'
import { useLayoutEffect } from 'preact/hooks'

/** Makes a text box with `field-sizing-content` as high as its text in browsers that do not know that yet. */
export function useAutoHeight(box: RefObject<HTMLTextAreaElement | null>, text: string, isGrowing = true) {
  useLayoutEffect(() => {
    if (isGrowing && !CSS.supports('field-sizing: content')) growToText(box.current!)
  }, [box, text, isGrowing])
}

function growToText(box: HTMLTextAreaElement) {
  // Keeps its place as high while it is measured: a page that has been scrolled would jump up.
  box.style.marginBottom = `${box.offsetHeight}px`
  box.style.height = 'auto'
  box.style.height = `${box.scrollHeight + box.offsetHeight - box.clientHeight}px`
  box.style.marginBottom = ''
}
