import { Controller } from '../../core/Controller'
import { followFinger, type Pull } from '../followFinger'

const SETTLED_AFTER_MS = 200
/** Let go faster than this, a row opens or closes in the direction of the finger, however far it has moved. */
const FAST_PX_PER_MS = 0.3

/** Lets a finger slide a `SlidableRow` aside. It stays open until something else is touched. */
export class SlideGesture extends Controller {
  private body = this.row.querySelector<HTMLElement>(':scope > .slidable-body')!
  private isOpen = false
  private place = 0
  private stopSettling = () => {}

  constructor(private row: HTMLElement) {
    super()
    this.own(followFinger(row, { direction: 'sideways', onTake: this.take, onMove: this.move, onLetGo: this.letGo }))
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

  private take = () => {
    this.stopSettling()
    this.row.classList.add('is-held', 'is-moved')
  }

  private move = ({ x }: Pull) => {
    const from = this.isOpen ? -this.width : 0
    this.show(Math.min(0, Math.max(-this.width, from + x)))
  }

  private letGo = ({ x: speed }: { x: number }) => {
    const isThrown = Math.abs(speed) > FAST_PX_PER_MS
    this.settle(isThrown ? speed < 0 : this.place < -this.width / 2)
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
