import { scaledHeight } from '../scaledHeight'

/**
 * For tab pages that scroll together with the header above them, in one scroll area. Each page keeps its own scroll
 * position: while pages move sideways, those beside the current one are shifted so that they show theirs.
 */
export class SharedScroll {
  private area = this.view.closest<HTMLElement>('.scroll-area')!
  private pinnedHeight: number
  private places = new Map<number, number>()

  constructor(
    private view: HTMLElement,
    pinnedHeight: number,
    resting: number,
  ) {
    this.pinnedHeight = scaledHeight(pinnedHeight)
    this.rest(resting, resting)
  }

  /** Call when the pages begin to move sideways. */
  shift(resting: number) {
    this.each((page, at) => {
      const offset = at === resting ? 0 : this.area.scrollTop - this.placeOf(at)
      page.style.transform = offset ? `translateY(${offset}px)` : ''
    })
    // Has the lists on the pages work out anew which of their rows can be seen.
    this.area.dispatchEvent(new Event('scroll'))
  }

  /** Call when a page has come to rest: from now on it alone gives the height. */
  rest(before: number, now: number) {
    const place = now === before ? this.area.scrollTop : this.placeOf(now)
    this.places.set(before, this.area.scrollTop)
    this.view.style.minHeight = `${this.area.clientHeight - this.pinnedHeight}px`
    this.each((page, at) => {
      page.style.transform = ''
      page.classList.toggle('is-resting', at === now)
    })
    this.area.scrollTop = place
  }

  /** Until the header has folded, all pages move with it. */
  private placeOf(at: number) {
    const { scrollTop } = this.area
    const top = this.view.getBoundingClientRect().top - this.area.getBoundingClientRect().top + scrollTop
    const folded = top - this.pinnedHeight
    return scrollTop <= folded ? scrollTop : Math.max(folded, this.places.get(at) ?? 0)
  }

  private each(run: (page: HTMLElement, at: number) => void) {
    ;([...this.view.children] as HTMLElement[]).forEach(run)
  }
}
