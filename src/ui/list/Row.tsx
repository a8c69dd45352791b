import { Component, type ComponentChildren } from 'preact'

export type DrawItem<T> = (item: T, index: number) => ComponentChildren

interface RowProps {
  index: number
  /** Where it stands in the list, in pixels. */
  top: number
  items: readonly unknown[]
  columns: number
  gap: number
  draw: DrawItem<any>
  measure: (element: HTMLElement | null) => void
}

/** One line of a list: an item, or as many as there are columns. */
export class Row extends Component<RowProps> {
  // Rows come and go at every frame of a fast scroll; those that stay must not be drawn again.
  override shouldComponentUpdate(next: RowProps) {
    const { index, top, items, columns, gap, draw } = this.props
    return (
      next.top !== top ||
      next.index !== index ||
      next.items !== items ||
      next.draw !== draw ||
      next.columns !== columns ||
      next.gap !== gap
    )
  }

  override render({ index, top, items, columns, gap, draw, measure }: RowProps) {
    const first = index * columns
    const grid = { display: 'grid', gap: `${gap}px`, gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }
    return (
      <div data-index={index} ref={measure} class="list-row" style={{ top: `${top}px`, ...(columns > 1 && grid) }}>
        {items.slice(first, first + columns).map((item, nth) => (
          <Item key={nth} draw={draw} item={item} index={draw.length > 1 ? first + nth : 0} />
        ))}
      </div>
    )
  }
}

interface ItemProps {
  item: unknown
  index: number
  draw: DrawItem<any>
}

/**
 * Drawn again only when the item has changed, or when `draw` takes its index and that has changed. An item that throws
 * while it is drawn is left out, and the list goes on.
 */
class Item extends Component<ItemProps, { broken?: unknown }> {
  override shouldComponentUpdate({ draw, item, index }: ItemProps, next: { broken?: unknown }) {
    const { props, state } = this
    return draw !== props.draw || item !== props.item || index !== props.index || next.broken !== state.broken
  }

  override componentDidCatch(error: unknown) {
    this.setState({ broken: this.props.item })
    reportError(error) // it is caught here, and belongs in the crash reports all the same
  }

  override render({ draw, item, index }: ItemProps, { broken }: { broken?: unknown }) {
    return broken === item ? null : <Drawn draw={draw} item={item} index={index} />
  }
}

// A component of its own: signals that an item reads redraw that item, not its neighbours.
const Drawn = ({ draw, item, index }: ItemProps) => <>{draw(item, index)}</>
