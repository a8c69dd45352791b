import {
  elementScroll,
  observeElementOffset,
  observeElementRect,
  type Range,
  Virtualizer,
  type VirtualizerOptions,
} from '@tanstack/virtual-core'
import type { RefObject } from 'preact'
import { useLayoutEffect, useReducer, useRef, useState } from 'preact/hooks'

/** Works out which rows of a list can be seen in the scroll area around it, and redraws the list when they change. */
export function useVirtualRows(
  box: RefObject<HTMLElement | null>,
  { rowHeight, heldRow, beforeRange, ...props }: Props,
): Rows {
  const [, redraw] = useReducer((round: number) => round + 1, 0)
  const [scrollMargin, setScrollMargin] = useState(0)
  const drawn = useRef<unknown[]>([])

  const findArea = () => box.current?.closest<HTMLElement>('.scroll-area') ?? null
  const measureTop = () => {
    const area = findArea()
    if (!area) return
    const top = box.current!.getBoundingClientRect().top - area.getBoundingClientRect().top + area.scrollTop
    setScrollMargin(Math.round(top))
  }
  const options: Options = {
    scrollMargin,
    rangeExtractor: rowHeight < HIGH_ROW ? fourAtATime : oneByOne,
    estimateSize: () => rowHeight,
    getScrollElement: findArea,
    scrollToFn: elementScroll,
    observeElementRect,
    observeElementOffset: (rows, tell) =>
      observeElementOffset(rows, (offset, isScrolling) => {
        // What stands above the list may have grown.
        measureTop()
        tell(offset, isScrolling)
      }),
    onChange: (rows) => {
      if (drawnState(rows).some((part, nth) => part !== drawn.current[nth])) redraw(undefined)
    },
    ...props,
  }
  const [rows] = useState(() => new Virtualizer(options))
  if (heldRow !== undefined && props.getItemKey !== rows.options.getItemKey) {
    // The virtualizer holds the row at its scroll offset, so that is set to where this one begins, and back again.
    rows.getVirtualItems()
    const offset = rows.scrollOffset ?? 0
    const { start } = rows.measurementsCache[heldRow]!
    rows.scrollOffset = start
    rows.setOptions({ ...options, anchorTo: 'end' })
    rows.scrollOffset = Math.max(0, rows.scrollOffset + offset - start)
  } else rows.setOptions(options)
  beforeRange?.(rows)
  drawn.current = drawnState(rows)
  useLayoutEffect(() => {
    measureTop()
    return rows._didMount()
  }, [rows])
  useLayoutEffect(() => rows._willUpdate())
  return rows
}

export type Rows = Virtualizer<HTMLElement, HTMLElement>
type Options = VirtualizerOptions<HTMLElement, HTMLElement>

interface Props extends Partial<Options> {
  count: number
  /** Must change when the rows do, and only then. */
  getItemKey: (at: number) => string | number | bigint
  /** The assumed height of a row until it has been measured. */
  rowHeight: number
  /** When the rows change, this one stays in its place. It is told by its index before the change. */
  heldRow?: number
  /** Called once the list knows its rows, and before it works out which of them are seen. */
  beforeRange?: (rows: Rows) => void
}

/**
 * Rows are drawn ahead and dropped some at a time: each change costs the page a layout, however small it is. Where a row
 * itself costs more than that, they come one by one.
 */
const drawnRange =
  (atATime: number) =>
  ({ startIndex, endIndex, count }: Range) => {
    const first = Math.max(0, Math.floor((startIndex - 2) / atATime) * atATime)
    const end = Math.min(count, Math.ceil((endIndex + 3) / atATime) * atATime)
    return Array.from({ length: end - first }, (_, nth) => first + nth)
  }
export const oneByOne = drawnRange(1)
const fourAtATime = drawnRange(4)
/** Rows from this height on hold so much, a picture or two cards, that four of them make a slow phone miss a frame. */
const HIGH_ROW = 150

/** The rows have to be drawn again when one of these values changes. */
function drawnState(rows: Rows) {
  const seen = rows.getVirtualItems()
  return [seen[0]?.index, seen[0]?.start, seen.length, rows.measurementsCache, isAtStart(rows)]
}

export const isAtStart = ({ scrollOffset, options }: Rows) => (scrollOffset ?? 0) <= options.scrollMargin
