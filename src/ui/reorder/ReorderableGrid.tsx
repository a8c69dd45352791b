import './reorder.css'
import { type ComponentChildren, toChildArray, type VNode } from 'preact'
import { useEffect, useRef } from 'preact/hooks'
import { makeReorderable } from './makeReorderable'

interface Props {
  /** The tiles. Each needs a key. */
  children: ComponentChildren
  /** Stands before the tiles and stays there. */
  first?: ComponentChildren
  /** A tile was dropped: `moveItem` makes the new list. Both places count tiles only. */
  onMove: (from: number, to: number) => void
  class?: string
}

/** Tiles that are held for a moment and then dragged into another order. */
export function ReorderableGrid({ children, first, onMove, class: look = 'grid grid-cols-3 gap-12' }: Props) {
  const grid = useRef<HTMLDivElement>(null)
  const move = useRef(onMove)
  move.current = onMove
  useEffect(() => makeReorderable(grid.current!, (from, to) => move.current(from, to)), [])
  return (
    <div ref={grid} class={`reorder-grid ${look}`}>
      {first}
      {toChildArray(children).map((tile) => (
        <div key={(tile as VNode).key} class="reorder-tile">
          {tile}
        </div>
      ))}
      <div class="reorder-landing" />
    </div>
  )
}
