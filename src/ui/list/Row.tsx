import { Component, type ComponentChildren } from 'preact'

interface RowProps {
  at: number
  items: readonly unknown[]
  columns: number
  gap: number
  draw: (item: any, at: number) => ComponentChildren
  measure: (element: HTMLElement | null) => void
}

/** One line of a list: an item, or as many as there are columns. */
export class Row extends Component<RowProps> {
  // Rows come and go at every frame of a fast scroll; those that stay must not be drawn again.
  override shouldComponentUpdate(next: RowProps) {
    const { at, items, draw, columns, gap } = this.props
    return next.at !== at || next.items !== items || next.draw !== draw || next.columns !== columns || next.gap !== gap
  }

  override render({ at, items, columns, gap, draw, measure }: RowProps) {
    const first = at * columns
    const grid = { display: 'grid', gap: `${gap}px`, gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }
    return (
      <div
        data-index={at}
        ref={measure}
        class="paged-row"
        style={{ marginBottom: `${gap}px`, ...(columns > 1 && grid) }}
      >
        {items.slice(first, first + columns).map((item, nth) => (
          <Item key={nth} draw={draw} item={item} at={first + nth} />
        ))}
      </div>
    )
  }
}

// A component of its own: what an item reads draws that item again, not its neighbours.
const Item = ({ draw, item, at }: { draw: RowProps['draw']; item: unknown; at: number }) => <>{draw(item, at)}</>
