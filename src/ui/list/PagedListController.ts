import { Controller } from '../../core/Controller'
import { logError } from '../../core/log'
import { retryOnceReachable } from '../../core/reach'
import { batch, reactive } from '../../core/reactive'
import { type Subject, upToDate } from '../../core/upToDate'
import type { ApiResponse } from '../../net/ApiResponse'
import type { Page } from '../../net/fetchCursorPage'

/** What follows the last loaded item. */
type ListEnd = { at: 'more' } | { at: 'loading' } | { at: 'failed'; message: string } | { at: 'over' }

type FetchPage<T, Cursor> = (after: Cursor | null) => Promise<ApiResponse<Page<T, Cursor>>>

/** A long list that is loaded page by page, as its view needs them. */
export class PagedListController<T, Cursor = string> extends Controller {
  /** The items of all pages. To add or change one, assign a new list. */
  readonly loadedItems = reactive<readonly T[]>([])
  readonly end = reactive<ListEnd>({ at: 'more' })
  private next: Cursor | null = null
  private renewal: ReturnType<typeof upToDate> | null = null

  constructor(
    private fetchPage: FetchPage<T, Cursor>,
    /** For a list that gets items from elsewhere as well: those that are there already are left out of a new page. */
    private idOf?: (item: T) => unknown,
  ) {
    super()
  }

  /**
   * Loads the first page again whenever `upToDate` says so. The pages after it stay, and so does the scroll position. A
   * row that its person removes on the page itself, by a change of a subject in `on`, stays until they come back to it.
   */
  keepUpToDate(...on: Subject[]): this {
    this.renewal = this.own(upToDate(() => this.renew(), { on, isCalm: true }))
    return this
  }

  /** Loads the first page again, unless it has just come. */
  freshen() {
    if (this.end.peek().at !== 'more' || this.loadedItems.peek().length > 0) this.renewal?.freshen()
  }

  protected async renew(): Promise<unknown> {
    if (this.end.peek().at === 'failed' && this.loadedItems.peek().length === 0) return this.loadMore()
    const fresh = this.latest('reload')
    const { data } = await this.fetchFirst()
    if (!data || !fresh()) return
    const tail = data.next === null ? [] : this.tailAfter(data.items)
    if (tail.length === 0) return this.replacePages(data)
    this.loadedItems.value = [...data.items, ...tail]
  }

  private fetchFirst() {
    const page = this.fetchPage(null)
    return this.renewal ? this.renewal.note(page) : page
  }

  /** What is loaded beyond a new first page. */
  private tailAfter(first: readonly T[]): readonly T[] {
    const { idOf } = this
    const loaded = this.loadedItems.peek()
    if (!idOf || loaded.length <= first.length) return []
    const ids = new Set(first.map(idOf))
    const last = loaded.findLastIndex((item) => ids.has(idOf(item)))
    return last < 0 ? [] : loaded.slice(last + 1)
  }

  /** The next page, or a failed one again. */
  loadMore = async () => {
    const { at } = this.end.peek()
    if (at === 'loading' || at === 'over') return
    this.end.value = { at: 'loading' }
    const fresh = this.latest('page')
    const answer = await (this.next === null ? this.fetchFirst() : this.fetchPage(this.next))
    if (!fresh()) return
    if (!answer.isSuccess) {
      this.end.value = { at: 'failed', message: answer.errorMessage }
      logError(`fetch page data: ${answer.errorMessage}`)
      this.own(retryOnceReachable(() => fresh() && this.loadMore()))
    } else this.put(this.loadedItems.peek(), answer.data)
  }

  /** Empties the list and loads it from the start. */
  refresh = () => {
    this.latest('reload')
    this.latest('page')
    batch(() => {
      this.next = null
      this.loadedItems.value = []
      this.end.value = { at: 'more' }
    })
    return this.loadMore()
  }

  /** Loads the first page again while the old ones still show. They stay if it fails. */
  reloadFirstPage = async () => {
    const fresh = this.latest('reload')
    const answer = await this.fetchFirst()
    if (fresh() && answer.isSuccess) this.replacePages(answer.data)
    return answer
  }

  replacePages(page: Page<T, Cursor> | null) {
    // A page that is still loading would be put behind items that are gone.
    this.latest('page')
    this.put([], page)
  }

  removeWhere(isGone: (item: T) => boolean) {
    this.loadedItems.value = this.loadedItems.peek().filter((item) => !isGone(item))
  }

  mapItems(change: (item: T) => T) {
    this.loadedItems.value = this.loadedItems.peek().map(change)
  }

  private withoutKnown(items: readonly T[], before: readonly T[]): readonly T[] {
    const { idOf } = this
    if (!idOf) return items
    const known = new Set(before.map(idOf))
    return items.filter((item) => !known.has(idOf(item)))
  }

  private put(before: readonly T[], page: Page<T, Cursor> | null) {
    const items = page?.items ?? []
    batch(() => {
      this.next = page?.next ?? null
      this.loadedItems.value = [...before, ...this.withoutKnown(items, before)]
      this.end.value = { at: items.length > 0 && this.next !== null ? 'more' : 'over' }
    })
  }
}
