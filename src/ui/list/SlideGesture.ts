import { Controller } from '../../core/Controller'

/** Before that a touch may still be a tap. */
const SLOP = 8
const SETTLED_AFTER_MS = 200
/** Let go faster than this, a row opens or closes in the direction of the finger, however far it has moved. */
const FAST_PX_PER_MS = 0.3

/** Lets a finger slide a `SlidableRow` aside. It stays open until something else is touched. */
export class SlideGesture extends Controller {
  private body = this.row.querySelector<HTMLElement>(':scope > .slidable-body')!
  private finger: { id: number; x: number; y: number; lastX: number; ms: number; speed: number } | null = null
  private isSliding = false
  private isOpen = false
  private place = 0
  private stopSettling = () => {}

  constructor(private row: HTMLElement) {
    super()
    this.listen(row, 'pointerdown', this.start)
    this.listen(row, 'pointermove', this.move)
    this.listen(row, 'pointerup', this.letGo)
    this.listen(row, 'pointercancel', this.letGo)
    this.listen(row, 'click', this.closeInstead)
    this.listen(document, 'pointerdown', ({ target }: PointerEvent) => {
      if (this.isOpen && !row.contains(target as Node)) this.close()
    })
  }

  close = () => this.settle(false)

  private listen(on: EventTarget, name: string, run: (event: any) => void) {
    on.addEventListener(name, run, { capture: true })
    this.own(() => on.removeEventListener(name, run, { capture: true }))
  }

  private get width() {
    return this.row.offsetWidth / 2
  }

  private start = ({ pointerId: id, clientX: x, clientY: y, timeStamp: ms, button }: PointerEvent) => {
    if (!this.finger && button === 0) this.finger = { id, x, y, lastX: x, ms, speed: 0 }
  }

  private move = ({ pointerId, clientX: x, clientY: y, timeStamp: ms }: PointerEvent) => {
    const { finger } = this
    if (finger?.id !== pointerId) return
    if (!this.isSliding) {
      const [distanceX, distanceY] = [Math.abs(x - finger.x), Math.abs(y - finger.y)]
      if (Math.max(distanceX, distanceY) <= SLOP) return
      if (distanceY > distanceX) return void (this.finger = null)
      this.isSliding = true
      this.stopSettling()
      this.row.classList.add('is-held', 'is-moved')
      this.row.setPointerCapture(pointerId) // from here on the finger is no tap on what lies under it
      finger.x = x
    }
    const from = this.isOpen ? -this.width : 0
    this.show(Math.min(0, Math.max(-this.width, from + x - finger.x)))
    this.finger = { ...finger, lastX: x, ms, speed: (x - finger.lastX) / Math.max(1, ms - finger.ms) }
  }

  private letGo = ({ pointerId }: PointerEvent) => {
    const { finger } = this
    if (finger?.id !== pointerId) return
    this.finger = null
    if (!this.isSliding) return
    this.isSliding = false
    const isThrown = Math.abs(finger.speed) > FAST_PX_PER_MS
    this.settle(isThrown ? finger.speed < 0 : this.place < -this.width / 2)
  }

  /** An open row that is tapped closes, and does nothing else. */
  private closeInstead = (event: MouseEvent) => {
    if (!this.isOpen || !this.body.contains(event.target as Node)) return
    event.stopPropagation()
    this.close()
  }

  private settle(isOpen: boolean) {
    this.isOpen = isOpen
    this.row.classList.remove('is-held')
    this.show(isOpen ? -this.width : 0)
    this.stopSettling()
    if (!isOpen) this.stopSettling = this.later(SETTLED_AFTER_MS, () => this.row.classList.remove('is-moved'))
  }

  private show(place: number) {
    this.place = place
    this.body.style.transform = place ? `translateX(${place}px)` : ''
  }
}
