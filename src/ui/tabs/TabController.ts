import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'

/** Which of several pages shows. A tab bar and its pages share one. */
export class TabController extends Controller {
  /** The chosen tab. It changes once for a tap, and once when a swipe has come to rest. */
  readonly index = reactive(0)
  /** Where the pages stand now: 1.5 is half-way from the second to the third. */
  readonly position = reactive(0)
  /** Set by the pages while they are drawn. */
  slideTo: ((at: number) => void) | null = null

  constructor(initial = 0) {
    super()
    this.index.value = initial
    this.position.value = initial
  }

  select = (at: number) => {
    this.index.value = at
    if (this.slideTo) this.slideTo(at)
    else this.position.value = at
  }
}
