import { Controller } from '../../core/Controller'

/** Let go below this, the content refreshes, and stays down here meanwhile. */
const REFRESH_AT = 60
const FARTHEST = 90
const SETTLING_MS = 300
/** Before that a touch may still be a tap. */
const SLOP = 8

/** Lets a finger pull a scroll area down from its top to refresh it. */
export class PullToRefresh extends Controller {
  private band: HTMLElement
  private area: HTMLElement
  private finger: { id: number; x: number; y: number } | null = null
  private pulled = 0
  private isPulling = false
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
    this.listen('scroll', this.noteTop, { capture: true })
    this.listen('pointerdown', this.start)
    this.listen('pointermove', this.move)
    this.listen('pointerup', this.letGo)
    this.listen('pointercancel', this.letGo)
    this.noteTop()
  }

  private listen(name: string, run: (event: any) => void, how: AddEventListenerOptions = {}) {
    this.view.addEventListener(name, run, { passive: true, ...how })
    this.own(() => this.view.removeEventListener(name, run, how))
  }

  private noteTop = () => this.view.classList.toggle('is-at-top', this.area.scrollTop <= 0)

  private start = ({ pointerId: id, clientX: x, clientY: y }: PointerEvent) => {
    if (!this.isRefreshing && !this.finger && this.area.scrollTop <= 0) this.finger = { id, x, y }
  }

  private move = ({ pointerId, clientX, clientY }: PointerEvent) => {
    const { finger } = this
    if (finger?.id !== pointerId) return
    const down = clientY - finger.y
    if (!this.isPulling) {
      if (Math.abs(clientX - finger.x) > Math.max(SLOP, down) || down < -SLOP) this.finger = null
      if (down <= SLOP || !this.finger) return
      this.isPulling = true
      this.stopSettling()
      this.view.classList.remove('is-settling')
      finger.y = clientY
      // From here on the finger is no tap on what lies under it.
      this.view.setPointerCapture(pointerId)
      return
    }
    this.show(down <= REFRESH_AT ? Math.max(0, down) : Math.min(FARTHEST, REFRESH_AT + (down - REFRESH_AT) / 3))
  }

  private letGo = async ({ pointerId, type }: PointerEvent) => {
    if (this.finger?.id !== pointerId) return
    this.finger = null
    if (!this.isPulling) return
    this.isPulling = false
    if (type === 'pointerup' && this.pulled >= REFRESH_AT) {
      this.isRefreshing = true
      this.settleAt(REFRESH_AT)
      await this.refresh()
      this.isRefreshing = false
    }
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
      if (place === 0) this.view.classList.remove('is-pulled')
    })
  }
}
