import { useLayoutEffect, useRef } from 'preact/hooks'

/**
 * For a row that scrolls sideways (`relative scroll-row`): scrolls the child at `index` to the middle, at first and
 * when the index or the `items` change. Returns the `ref` for the row.
 */
export function useCenteredChild<Row extends HTMLElement>(index: number, items?: unknown) {
  const row = useRef<Row>(null)
  useLayoutEffect(() => {
    const child = row.current?.children[index] as HTMLElement | undefined
    if (child) row.current!.scrollLeft = child.offsetLeft - (row.current!.clientWidth - child.offsetWidth) / 2
  }, [index, items])
  return row
}
