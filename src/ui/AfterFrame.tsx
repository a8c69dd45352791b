import type { ComponentChildren } from 'preact'
import { useEffect, useState } from 'preact/hooks'

/** For the heavy part of a page: drawn one frame after the rest, so that a tap is answered before it. */
export function AfterFrame({ children }: { children: ComponentChildren }) {
  const [isDue, setDue] = useState(false)
  useEffect(() => setDue(true), []) // effects wait for the frame
  return isDue ? children : null
}
