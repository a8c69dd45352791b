import { elementScroll, observeElementOffset, observeElementRect, Virtualizer } from '@tanstack/virtual-core'
import type { RefObject } from 'preact'
import { useLayoutEffect, useReducer, useState } from 'preact/hooks'

interface Rows {
  count: number
  /** Must change when the rows do, and only then. */
  getItemKey: (at: number) => string | number | bigint
  /** What a row is taken for until it has been seen. */
  rowHeight: number
  gap: number
}

/** Which rows of a list can be seen in the scroll area around it. */
export function useVirtualRows(box: RefObject<HTMLElement | null>, { count, getItemKey, rowHeight, gap }: Rows) {
  const [, redraw] = useReducer((round: number) => round + 1, 0)
  const [scrollMargin, setScrollMargin] = useState(0)

  const findArea = () => box.current?.closest<HTMLElement>('.scroll-area') ?? null
  const measureTop = () => {
    const area = findArea()
    if (!area) return
    const top = box.current!.getBoundingClientRect().top - area.getBoundingClientRect().top + area.scrollTop
    setScrollMargin(Math.round(top))
  }
  const options = {
    count,
    getItemKey,
    gap,
    scrollMargin,
    overscan: 4,
    estimateSize: () => rowHeight,
    getScrollElement: findArea,
    scrollToFn: elementScroll,
    observeElementRect,
    observeElementOffset: ((virtual, tell) =>
      observeElementOffset(virtual, (offset, isScrolling) => {
        // What stands above the list may have grown.
        measureTop()
        tell(offset, isScrolling)
      })) as typeof observeElementOffset,
    onChange: redraw as () => void,
  }
  const [virtual] = useState(() => new Virtualizer<HTMLElement, HTMLElement>(options))
  virtual.setOptions(options)
  useLayoutEffect(() => {
    measureTop()
    return virtual._didMount()
  }, [virtual])
  useLayoutEffect(() => virtual._willUpdate())
  return virtual
}
