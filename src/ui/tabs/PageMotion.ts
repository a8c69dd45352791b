import { Controller } from '../../core/Controller'
import { SharedScroll } from './SharedScroll'
import type { TabController } from './TabController'

const RESTED_MS = 100
/** By then a slide has begun, on a slow phone too. */
const BEGUN_MS = 300

interface Options {
  /** Called with the pages that come into sight. */
  onSeen: (...pages: number[]) => void
  pinnedHeight?: number
}

/** Keeps a `TabController` and the scroll position of its pages in step, whichever of the two changes. */
export class PageMotion extends Controller {
  private resting = this.tabs.index.peek()
  private sharedScroll =
    this.options.pinnedHeight === undefined
      ? null
      : new SharedScroll(this.view, this.options.pinnedHeight, this.resting)
  private isSwiped = false
  /** The page that was chosen, until it stands there or a finger takes the pages along. */
  private goal: number | null = null
  private stopWaiting = () => {}

  constructor(
    private view: HTMLElement,
    private tabs: TabController,
    private options: Options,
  ) {
    super()
    const life = new AbortController()
    this.own(() => life.abort())
    view.addEventListener('scroll', this.follow, { signal: life.signal })
    view.addEventListener('pointerdown', this.touch, { signal: life.signal })
    tabs.slideTo = this.slideTo
    this.own(() => {
      tabs.slideTo = null
    })
    view.scrollTo({ left: this.resting * view.clientWidth, behavior: 'instant' })
  }

  private touch = () => {
    this.isSwiped = true
    this.goal = null
  }

  private slideTo = (at: number) => {
    this.isSwiped = false
    this.goal = at
    this.options.onSeen(at)
    this.view.scrollTo({ left: at * this.view.clientWidth })
    this.restIn(BEGUN_MS)
  }

  private restIn(ms: number) {
    this.stopWaiting()
    this.stopWaiting = this.later(ms, this.rest)
  }

  private follow = () => {
    const { scrollLeft, clientWidth, children } = this.view
    if (clientWidth === 0) return // hidden meanwhile: it comes back where it was
    // An iPhone pulls the first and the last page further than they go.
    const position = Math.min(Math.max(0, scrollLeft / clientWidth), children.length - 1)
    if (this.tabs.position.peek() === this.resting) this.sharedScroll?.shift(this.resting)
    this.tabs.position.value = position
    // A tap on a far tab passes others by without drawing them.
    if (this.isSwiped) this.options.onSeen(Math.floor(position), Math.ceil(position))
    this.restIn(RESTED_MS)
  }

  private rest = () => {
    const position = this.tabs.position.peek()
    const at = Math.round(position)
    if (Math.abs(position - at) > 0.01) return
    if (this.goal !== null && this.goal !== at) {
      // A busy browser gives up a slide when what stands on the pages changes.
      this.view.scrollTo({ left: this.goal * this.view.clientWidth, behavior: 'instant' })
      return
    }
    this.goal = null
    this.tabs.position.value = at
    this.sharedScroll?.rest(this.resting, at)
    this.resting = at
    this.tabs.index.value = at
  }
}
