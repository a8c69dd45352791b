import { reactive } from '../../core/reactive'
import type { Rows } from './useVirtualRows'

/** Whoever stands that near the end follows what comes. */
export const NEAR_END = 40

/** Counted, not measured: a list asks at each frame of a scroll. */
export const distanceFromEnd = (rows: Rows) =>
  rows.getTotalSize() - (rows.scrollRect?.height ?? 0) - (rows.scrollOffset ?? 0)

/** Where one stands in a growing list. Its page holds it, and the list tells it. */
export class ListPlace {
  /** False: what comes in below is not seen. */
  readonly isAtEnd = reactive(true)
  /** How much of the list lies below what is seen. */
  fromEnd = 0
  private rows: Rows | null = null

  /** There is more than can be seen at once. */
  get isLong(): boolean {
    return this.rows !== null && this.rows.getTotalSize() > this.rows.scrollElement!.clientHeight
  }

  toEnd = () => {
    this.fromEnd = 0 // what is added now is followed as well
    this.rows?.scrollToEnd()
  }

  /** For the list: the rows to follow, until the answer is called. */
  follow(rows: Rows) {
    this.rows = rows
    const area = rows.scrollElement!
    const look = () => {
      // A list that has just grown higher is moved by the browser, before it knows its height: nobody scrolled.
      if (Math.abs(area.clientHeight - (rows.scrollRect?.height ?? 0)) > 1) return
      this.fromEnd = rows.getTotalSize() - (rows.scrollRect?.height ?? 0) - area.scrollTop
      this.isAtEnd.value = this.fromEnd <= NEAR_END
    }
    // Before the rows are chosen: for who stands at the end only the last ones are drawn.
    const first = { passive: true, capture: true }
    area.addEventListener('scroll', look, first)
    return () => {
      this.rows = null
      area.removeEventListener('scroll', look, first)
    }
  }
}
