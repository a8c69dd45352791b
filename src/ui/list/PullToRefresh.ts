/*
 * Turns a downward drag at the top of a scroll area into a refresh. Each move goes through `show`,
 * which shifts the area and the band and reports the distance. Letting go far enough holds the
 * content at `REFRESH_AT` until `refresh` resolves, then `settleAt` brings it back to 0.
 */
import { Controller } from '../../core/Controller'
import { followFinger, type Pull } from '../followFinger'

/** Let go below this, the content refreshes, and stays down here meanwhile. */
const REFRESH_AT = 60
const FARTHEST = 90
const SETTLING_MS = 300

/** Lets a finger pull a scroll area down from its top to refresh it. */
export class PullToRefresh extends Controller {
  private band: HTMLElement
  private area: HTMLElement
  private pulled = 0
  private isRefreshing = false
  private stopSettling = () => {}

  constructor(
    private view: HTMLElement,
    private refresh: () => Promise<unknown>,
    private onPull: (pulled: number) => void,
  ) {
    super()
    this.band = view.querySelector<HTMLElement>(':scope > .refresh-band')!
    this.area = view.querySelector<HTMLElement>(':scope > .refresh-area')!
    // Capturing: once the list inside has moved its rows, reading the position would cost a new layout.
    view.addEventListener('scroll', this.noteTop, { passive: true, capture: true })
    // Removal has to name the same capture flag, or the listener would stay on.
    this.own(() => view.removeEventListener('scroll', this.noteTop, { capture: true }))
    // No second pull starts during a refresh, or while the area is scrolled down.
    const isFree = () => !this.isRefreshing && this.area.scrollTop <= 0
    this.own(
      followFinger(view, { direction: 'down', isFree, onTake: this.take, onMove: this.move, onLetGo: this.letGo }),
    )
    this.noteTop()
  }

  private noteTop = () => this.view.classList.toggle('is-at-top', this.area.scrollTop <= 0)

  private take = () => {
    // A timer left from the last settling would otherwise take `is-pulled` away under the finger.
    this.stopSettling()
    this.view.classList.remove('is-settling')
  }

  /**
   * Past `REFRESH_AT` the content follows at a third of the finger's way: 90 gives 70, and from
   * 150 on it stays at 90.
   */
  private move = ({ y }: Pull) =>
    this.show(y <= REFRESH_AT ? Math.max(0, y) : Math.min(FARTHEST, REFRESH_AT + (y - REFRESH_AT) / 3))

  private letGo = async (_: unknown, isLifted: boolean) => {
    if (isLifted && this.pulled >= REFRESH_AT) {
      this.isRefreshing = true
      this.settleAt(REFRESH_AT)
      await this.refresh()
      this.isRefreshing = false
    }
    // The controller may have been closed while the refresh was awaited.
    if (!this.isClosed) this.settleAt(0)
  }

  private show(pulled: number) {
    this.pulled = pulled
    this.onPull(pulled)
    this.view.classList.add('is-pulled')
    this.area.style.transform = pulled ? `translateY(${pulled}px)` : ''
    const part = Math.min(1, pulled / REFRESH_AT)
    this.band.style.transform = `translateY(${(pulled - REFRESH_AT) / 2}px) scale(${part})`
  }

  private settleAt(place: number) {
    this.stopSettling()
    this.view.classList.add('is-settling')
    this.show(place)
    this.stopSettling = this.later(SETTLING_MS, () => {
      this.view.classList.remove('is-settling')
      // `is-pulled` stays until the way back to 0 is over.
      if (place === 0) this.view.classList.remove('is-pulled')
    })
  }
}
