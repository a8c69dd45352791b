import type { RefObject } from 'preact'
import { useEffect, useRef } from 'preact/hooks'
import { announce } from '../announce'

/** Waits this long for the next row: where many write at once, nobody could listen to them all. */
const CALM_MS = 500

/** Has a screen reader say what is new at the end of a list: `index` is that of the newest row. */
export function useNewestAnnounced(rows: RefObject<HTMLElement | null>, index: number, id: unknown) {
  const known = useRef(id)
  useEffect(() => {
    if (known.current === id) return
    // Not earlier: when an older row comes in above, this runs again, and the new one is still to be said.
    const timer = setTimeout(() => {
      known.current = id
      const row = rows.current?.querySelector(`[data-index="${index}"]`)
      if (row && !row.closest('[inert]')) announce(wordsOf(row))
    }, CALM_MS)
    return () => clearTimeout(timer)
  }, [rows, index, id])
}

/** The texts and labels in it, in their order. */
function wordsOf(node: Node): string {
  if (node instanceof Text) return node.data
  const name = node instanceof Element && node.getAttribute('aria-label')
  return name || [...node.childNodes].map(wordsOf).filter(Boolean).join(' ')
}
