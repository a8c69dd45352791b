import './reorder.css'
import { type ComponentChildren, toChildArray, type VNode } from 'preact'
import { useEffect, useRef } from 'preact/hooks'
import { tr } from '../../core/translations'
import { announce } from '../announce'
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

/**
 * Tiles that are held for a moment and then dragged into another order. For whoever doesn't drag, each has two buttons,
 * which are seen while keys are used in it.
 */
export function ReorderableGrid({ children, first, onMove, class: look = 'grid grid-cols-3 gap-12' }: Props) {
  const grid = useRef<HTMLDivElement>(null)
  const move = useRef(onMove)
  move.current = onMove
  useEffect(() => makeReorderable(grid.current!, (from, to) => move.current(from, to)), [])
  const tiles = toChildArray(children)
  const step = (from: number, to: number) => {
    onMove(from, to)
    announce(`${to + 1}/${tiles.length}`)
  }
  return (
    <div ref={grid} class={`reorder-grid ${look}`}>
      {first}
      {tiles.map((tile, at, { length }) => (
        <div key={(tile as VNode).key} class="reorder-tile">
          {tile}
          <span class="reorder-steps">
            <Step label={tr('前移')} sign="←" onTap={at > 0 ? () => step(at, at - 1) : null} />
            <Step label={tr('后移')} sign="→" onTap={at < length - 1 ? () => step(at, at + 1) : null} />
          </span>
        </div>
      ))}
      <div class="reorder-landing" />
    </div>
  )
}

/** Not `disabled` at the end of the row: the focus would go on to another button, and the next press of the key with it. */
const Step = ({ label, sign, onTap }: { label: string; sign: string; onTap: (() => void) | null }) => (
  <button
    type="button"
    class="app-button size-36 rounded-full bg-black/70 text-16"
    aria-label={label}
    aria-disabled={!onTap}
    onClick={() => onTap?.()}
  >
    {sign}
  </button>
)
