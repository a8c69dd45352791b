import { useLayoutEffect, useRef } from 'preact/hooks'

/**
 * For a row that scrolls sideways (`relative scroll-row`): the child with this number stands in its middle at first, and
 * again when the number or the `items` change.
 */
export function useRowFrom<Row extends HTMLElement>(at: number, items?: unknown) {
  const row = useRef<Row>(null)
  useLayoutEffect(() => {
    const child = row.current?.children[at] as HTMLElement | undefined
    if (child) row.current!.scrollLeft = child.offsetLeft - (row.current!.clientWidth - child.offsetWidth) / 2
  }, [at, items])
  return row
}
