/**
 * Lets pages of different heights lie in one scroll area, under a header that folds. Each keeps its own place:
 * while the pages move sideways, those beside the resting one are shifted so that their place shows.
 */
export class PageShelf {
  private area = this.view.closest<HTMLElement>('.scroll-area')!
  private places = new Map<number, number>()

  constructor(
    private view: HTMLElement,
    private pinnedHeight: number,
    resting: number,
  ) {
    this.rest(resting, resting)
  }

  /** The pages begin to move. */
  shift(resting: number) {
    this.each((page, at) => {
      const way = at === resting ? 0 : this.area.scrollTop - this.placeOf(at)
      page.style.transform = way ? `translateY(${way}px)` : ''
    })
    // The lists on them look again which rows can be seen.
    this.area.dispatchEvent(new Event('scroll'))
  }

  /** A page has come to rest: it alone gives the height now. */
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
