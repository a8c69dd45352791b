import './list.css'
import type { ComponentChildren, Ref } from 'preact'
import { type DrawItem, Row } from './Row'
import type { Rows } from './useVirtualRows'

interface Props<T> {
  box: Ref<HTMLDivElement>
  rows: Rows
  items: readonly T[]
  draw: DrawItem<T>
  columns?: number
  gap: number
  children?: ComponentChildren
}

/** A box as high as the whole list, in which only the rows that can be seen are drawn. */
export function RowBox<T>({ box, rows, items, draw, columns = 1, gap, children }: Props<T>) {
  const seen = rows.getVirtualItems()
  return (
    <div ref={box} class="list-rows" style={{ height: `${rows.getTotalSize()}px` }}>
      {children}
      {seen.map(({ key, index, start }, nth) => (
        <Row
          // Two records may be alike in all that is known of them.
          key={isTwice(seen, nth) ? `again ${index}` : key}
          index={index}
          top={start - rows.options.scrollMargin}
          items={items}
          columns={columns}
          gap={gap}
          draw={draw}
          measure={rows.measureElement}
        />
      ))}
    </div>
  )
}

function isTwice(rows: readonly { key: unknown }[], nth: number) {
  for (let at = 0; at < nth; at++) if (rows[at]!.key === rows[nth]!.key) return true
  return false
}
