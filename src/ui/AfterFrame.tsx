import type { ComponentChildren } from 'preact'
import { useEffect, useState } from 'preact/hooks'

/** The heavy part of a page: it comes one frame after the rest, so that a tap is answered before it is drawn. */
export function AfterFrame({ children }: { children: ComponentChildren }) {
  const [isDue, setDue] = useState(false)
  useEffect(() => setDue(true), []) // effects wait for the frame
  return isDue ? children : null
}
