import type { RefObject } from 'preact'
import { useEffect, useRef, useState } from 'preact/hooks'

/** Waits this long for the next row: where many write at once, nobody could listen to them all. */
const CALM_MS = 500

interface Props {
  rows: RefObject<HTMLElement | null>
  /** The index of the newest row, and its id. */
  index: number
  id: unknown
}

/** Has a screen reader say what is new at the end of a list. A label, not a text: that would stand there twice. */
export function NewestRowAnnouncer({ rows, index, id }: Props) {
  const known = useRef(id)
  const [words, setWords] = useState('')
  useEffect(() => {
    if (known.current === id) return
    // Not earlier: when an older row comes in above, this runs again, and the new one is still to be said.
    const timer = setTimeout(() => {
      known.current = id
      const row = rows.current?.querySelector(`[data-index="${index}"]`)
      setWords(row ? wordsOf(row) : '')
    }, CALM_MS)
    return () => clearTimeout(timer)
  }, [rows, index, id])
  return (
    <span class="sr-only top-0" aria-live="polite">
      {words && <span key={String(id)} role="img" aria-label={words} />}
    </span>
  )
}

/** The texts and labels in it, in their order. */
function wordsOf(node: Node): string {
  if (node instanceof Text) return node.data
  const name = node instanceof Element && node.getAttribute('aria-label')
  return name || [...node.childNodes].map(wordsOf).filter(Boolean).join(' ')
}
