import { reactive } from '../../core/reactive'
import type { Rows } from './useVirtualRows'

/** In pixels. Scrolled this near to the end, the list stays at its end when new rows come. */
export const NEAR_END = 40

/** How many pixels of the list lie below what is seen. Counted, not measured: it is needed at each frame. */
export const distanceFromEnd = (rows: Rows) =>
  rows.getTotalSize() - (rows.scrollRect?.height ?? 0) - (rows.scrollOffset ?? 0)

/** How far a `GrowingListView` is scrolled. A page that wants to know hands one to the list, which updates it. */
export class ListPlace {
  /** False: new rows come in below what is seen. */
  readonly isAtEnd = reactive(true)
  /** How many pixels of the list lie below what is seen. */
  fromEnd = 0
  private rows: Rows | null = null

  /** There is more than can be seen at once. */
  get isLong(): boolean {
    return this.rows !== null && this.rows.getTotalSize() > this.rows.scrollElement!.clientHeight
  }

  scrollToEnd = () => {
    this.fromEnd = 0 // rows that are added now are scrolled to as well
    this.rows?.scrollToEnd()
  }

  /** For the list itself: follows these rows until the returned function is called. */
  follow(rows: Rows) {
    this.rows = rows
    const area = rows.scrollElement!
    const look = () => {
      // When the list has just become higher, the browser moves it before its new height is known: nobody scrolled.
      if (Math.abs(area.clientHeight - (rows.scrollRect?.height ?? 0)) > 1) return
      this.fromEnd = rows.getTotalSize() - (rows.scrollRect?.height ?? 0) - area.scrollTop
      this.isAtEnd.value = this.fromEnd <= NEAR_END
    }
    // Capturing: this has to run before the list chooses its rows, which depend on whether it is at its end.
    const first = { passive: true, capture: true }
    area.addEventListener('scroll', look, first)
    return () => {
      this.rows = null
      area.removeEventListener('scroll', look, first)
    }
  }
}
