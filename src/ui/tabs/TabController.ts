import { Controller } from '../../core/Controller'
import { computed, reactive } from '../../core/reactive'
import { currentVisibility, openSeenWhile } from '../../core/upToDate'

/** Which of several pages shows. A tab bar and its pages share one. */
export class TabController extends Controller {
  /** The chosen tab. It changes once for a tap, and once when a swipe has come to rest. */
  readonly index = reactive(0)
  /** Where the pages stand now: 1.5 is half-way from the second to the third. */
  readonly position = reactive(0)
  /** Scrolls to a page; set by the pages while they are drawn. */
  slideTo: ((at: number) => void) | null = null
  private readonly isSeen = currentVisibility()

  constructor(initial = 0) {
    super()
    this.index.value = initial
    this.position.value = initial
  }

  /** Opens a controller for one of the pages: what it keeps up to date counts as seen while that page is chosen. */
  openOn<T>(at: number, open: () => T): T {
    return openSeenWhile(
      computed(() => this.isSeen.value && this.index.value === at),
      open,
    )
  }

  select = (at: number) => {
    this.index.value = at
    if (this.slideTo) this.slideTo(at)
    else this.position.value = at
  }
}
