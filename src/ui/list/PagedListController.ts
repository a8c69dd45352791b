import { Controller } from '../../core/Controller'
import { logError } from '../../core/log'
import { retryOnceReachable } from '../../core/reachability'
import { batch, reactive } from '../../core/reactive'
import { Edits, nextMoment } from '../../core/serverValue'
import { type DataKind, onChanged, upToDate } from '../../core/upToDate'
import { deepEquals } from '../../models/deepEquals'
import type { ApiResponse } from '../../net/ApiResponse'
import type { CursorPage } from '../../net/fetchCursorPage'
import { NOTHING_SEEN, type RowId, type RowsInView } from './findPlace'

/** What follows the last loaded item. */
type ListEnd = { at: 'more' } | { at: 'loading' } | { at: 'failed'; answer: ApiResponse<unknown> } | { at: 'over' }

interface Page<T, Cursor> extends CursorPage<T, Cursor> {
  /** `next` of the page before; null for the first page. */
  after: Cursor | null
  askedAt: number
}

/** In a list that has changed, what somebody reads is looked for in so many rows. */
const MOST_NEW = 40

/** A long list that is loaded page by page, as its view needs them. */
export class PagedListController<T, Cursor = string> extends Controller {
  /** The items of all pages. */
  readonly loadedItems = reactive<readonly T[]>([])
  readonly end = reactive<ListEnd>({ at: 'more' })
  /** Tells what can be seen of the list. Its view sets it. */
  rowsInView: () => RowsInView = () => NOTHING_SEEN
  private pages: readonly Page<T, Cursor>[] = []
  private loading: Promise<void> | null = null
  private readonly edits = new Edits<Page<T, Cursor>>()
  private renewal: ReturnType<typeof upToDate> | null = null
  /** Pages that were asked for earlier are old. */
  private renewedAt = 0
  private renewing: Promise<void> | null = null
  /** So much is new that it does not reach down to what is read: the first page stays until one comes to the start. */
  private waitsForStart = false

  constructor(
    private fetchPage: (after: Cursor | null) => Promise<ApiResponse<CursorPage<T, Cursor>>>,
    /** Tells the items apart: each stands in the list once, and its row keeps its state and its place. */
    readonly idOf: (item: T) => RowId,
  ) {
    super()
  }

  /**
   * Renews the list whenever `upToDate` says so. What is read stays in its place. A row that its person removes on the
   * page itself, by a change of data in `on`, stays until they come back to it.
   */
  keepUpToDate(...on: DataKind[]): this {
    this.renewal = this.own(upToDate(() => this.renew(), { on, isCalm: true }))
    return this
  }

  /** Also tries a failed page again each time that this data has changed. */
  retryOn(kind: DataKind): this {
    this.own(
      onChanged(kind, () => {
        if (this.end.peek().at === 'failed') void this.loadMore()
      }),
    )
    return this
  }

  /** Renews the list, unless it has just come. */
  freshen() {
    if (this.end.peek().at !== 'more' || this.loadedItems.peek().length > 0) this.renewal?.freshen()
  }

  /** All that is loaded is old now: what can be seen is asked for again, and the rest once one comes there. */
  async renew(): Promise<unknown> {
    this.renewedAt = nextMoment()
    this.waitsForStart = false
    if (this.pages.length === 0) await this.loadMore()
    return this.renewSeen()
  }

  /** Asks again for the pages that can be seen and are old. Its view calls it as one scrolls. */
  renewSeen = () => {
    this.renewing ??= this.renewOneByOne().finally(() => {
      this.renewing = null
    })
    return this.renewing
  }

  private async renewOneByOne() {
    const findOld = () => this.pages.findIndex((page, at) => page.askedAt < this.renewedAt && this.isSeen(page, at))
    for (let at = findOld(); at >= 0 && (await this.renewFrom(at)); at = findOld());
  }

  /** Asks again for a page, and for those behind it until they meet the old ones, or hold what is read. */
  private async renewFrom(at: number): Promise<boolean> {
    const fresh = this.latest('renewal')
    let pages = this.pages.slice(0, at)
    for (let rows = 0; rows < MOST_NEW; rows += pages.at(-1)!.items.length) {
      const { data: page } = await this.ask(pages)
      if (!page || !fresh()) return false
      pages = [...pages, page]
      const met = this.pages.findIndex(({ next }, old) => old >= at && deepEquals(next, page.next))
      if (met >= 0 || page.next === null || this.holdsPlace(pages)) {
        this.show([...pages, ...(met < 0 ? [] : this.pages.slice(met + 1))])
        return true
      }
      if (!this.isSeen(this.pages[at]!, at)) return true // somebody has scrolled on
    }
    // What stood in the first page can't be asked for: it had no cursor.
    if (at === 0) this.waitsForStart = true
    else this.show(pages)
    return at > 0
  }

  /** At the start of the list the first page is seen, whoever may have left it. */
  private isSeen({ items }: Page<T, Cursor>, at: number): boolean {
    const { isAtStart } = this.rowsInView()
    return at === 0 && (isAtStart || this.waitsForStart) ? isAtStart : this.seenOf(this.rowIdsOf(items)).length > 0
  }

  /** Whether newer pages hold most of what can be seen, and enough behind it to fill the screen. */
  private holdsPlace(pages: readonly Page<T, Cursor>[]): boolean {
    const { ids, from, to, isAtStart } = this.rowsInView()
    const newer = this.rowIdsOf(this.itemsOf(pages))
    const left = this.seenOf(newer)
    const last = left.at(-1)!
    if (isAtStart) return newer.length >= to
    return 2 * left.length > to - from && newer.length - newer.indexOf(last) >= to - ids.indexOf(last)
  }

  private seenOf(rows: readonly RowId[]): readonly RowId[] {
    const { ids, from, to } = this.rowsInView()
    return ids.slice(from, to).filter((id) => rows.includes(id))
  }

  /** The ids of the rows that these items are drawn as: one for each, unless a list says otherwise. */
  rowIdsOf = (items: readonly T[]): readonly RowId[] => items.map(this.idOf)

  /** Loads the next page, or a failed one again. Who calls it while one is on its way waits for that. */
  loadMore = async () => {
    const { at } = this.end.peek()
    if (at === 'over') return
    if (at !== 'loading') this.loading = this.loadPage()
    await this.loading
  }

  private async loadPage() {
    this.end.value = { at: 'loading' }
    const fresh = this.latest('page')
    const answer = await this.ask(this.pages)
    if (!fresh()) return
    if (answer.data) return this.show([...this.pages, answer.data])
    this.end.value = { at: 'failed', answer }
    logError(`fetch page data: ${answer.errorMessage}`)
    this.own(retryOnceReachable(() => fresh() && this.loadMore()))
  }

  /** Asks for the page behind these. */
  private async ask(pages: readonly Page<T, Cursor>[]): Promise<ApiResponse<Page<T, Cursor>>> {
    const askedAt = nextMoment()
    const after = pages.at(-1)?.next ?? null
    const page = this.fetchPage(after)
    const answer = await (after === null && this.renewal ? this.renewal.note(page) : page)
    return answer.map(({ items, next }) => {
      // An empty page ends a list. So does a cursor that was asked with: its pages would begin anew, without end.
      const isLast = items.length === 0 || pages.some((before) => deepEquals(before.next, next))
      return { items, after, next: isLast ? null : next, askedAt }
    })
  }

  /** Empties the list and loads it from the start. */
  refresh = () => {
    this.replaceAll([])
    return this.loadMore()
  }

  /** Loads the first page again while the old ones still show. They stay if it fails. */
  reloadFirstPage = async () => {
    const fresh = this.latest('reload')
    const answer = await this.ask([])
    if (fresh() && answer.data) this.replaceAll([answer.data])
    return answer
  }

  replacePages(page: CursorPage<T, Cursor>) {
    this.replaceAll([{ ...page, after: null, askedAt: nextMoment() }])
  }

  private replaceAll(pages: readonly Page<T, Cursor>[]) {
    for (const job of ['reload', 'renewal', 'page']) this.latest(job)
    batch(() => {
      this.pages = []
      this.end.value = { at: 'more' }
      this.show(pages)
    })
  }

  private show(pages: readonly Page<T, Cursor>[]) {
    const before = this.pages
    this.pages = pages.map((page) => (before.includes(page) ? page : this.edits.addTo(page, page.askedAt)))
    const next = this.pages.at(-1)?.next
    batch(() => {
      this.loadedItems.value = this.itemsOf(this.pages)
      if (deepEquals(next, before.at(-1)?.next)) return
      this.latest('page') // one that is still loading would stand behind items that are gone
      this.end.value = { at: next === null ? 'over' : 'more' }
    })
  }

  private itemsOf(pages: readonly Page<T, Cursor>[]): readonly T[] {
    const known = new Set<RowId>()
    return pages
      .flatMap(({ items }) => items)
      .filter((item) => {
        const id = this.idOf(item)
        return !known.has(id) && known.add(id)
      })
  }

  removeWhere(isGone: (item: T) => boolean) {
    this.edit((items) => items.filter((item) => !isGone(item)))
  }

  mapItems(change: (item: T) => T) {
    this.edit((items) => items.map(change))
  }

  /** Changes the items of each page. It runs again over older answers: what it has done already it leaves alone. */
  protected edit(change: (items: readonly T[], page: Page<T, Cursor>) => readonly T[]) {
    const edit = (page: Page<T, Cursor>) => ({ ...page, items: change(page.items, page) })
    this.edits.add(edit)
    this.pages = this.pages.map(edit)
    this.show(this.pages)
  }
}
