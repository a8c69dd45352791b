import { Controller } from '../../core/Controller'
import { logError } from '../../core/log'
import { onceReconnected } from '../../core/onceReconnected'
import { batch, reactive } from '../../core/reactive'
import type { ApiResponse } from '../../net/ApiResponse'
import type { Page } from '../../net/fetchCursorPage'

/** What follows the last loaded item. */
export type ListEnd = { at: 'more' } | { at: 'loading' } | { at: 'failed'; message: string } | { at: 'over' }

type FetchPage<T, Cursor> = (after: Cursor | null) => Promise<ApiResponse<Page<T, Cursor>>>

/** A long list that comes page by page. Its view asks for the pages as they are needed. */
export class PagedListController<T, Cursor = string> extends Controller {
  /** All pages in one. Who adds or changes an item assigns a new list. */
  readonly loadedItems = reactive<readonly T[]>([])
  readonly end = reactive<ListEnd>({ at: 'more' })
  private next: Cursor | null = null

  constructor(
    private fetchPage: FetchPage<T, Cursor>,
    /** For a list whose items come by other ways as well: a page brings none of them twice. */
    private idOf?: (item: T) => unknown,
  ) {
    super()
  }

  /** The next page, or a failed one again. */
  loadMore = async () => {
    const { at } = this.end.peek()
    if (at === 'loading' || at === 'over') return
    this.end.value = { at: 'loading' }
    const fresh = this.latest('page')
    const answer = await this.fetchPage(this.next)
    if (!fresh()) return
    if (answer.failure) {
      this.end.value = { at: 'failed', message: answer.failure.message }
      logError(`fetch page data: ${answer.failure.message}`)
      void onceReconnected(() => fresh() && this.loadMore())
    } else this.put(this.loadedItems.peek(), answer.data)
  }

  /** Forgets everything and begins anew. */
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

  /** Brings the first page anew while the old ones still show. They stay when it fails. */
  reloadFirstPage = async () => {
    const fresh = this.latest('reload')
    const answer = await this.fetchPage(null)
    if (fresh() && answer.isSuccess) this.replacePages(answer.data)
    return answer
  }

  replacePages(page: Page<T, Cursor> | null) {
    // A page on its way would follow what is gone.
    this.latest('page')
    this.put([], page)
  }

  removeWhere(isGone: (item: T) => boolean) {
    this.loadedItems.value = this.loadedItems.peek().filter((item) => !isGone(item))
  }

  mapItems(change: (item: T) => T) {
    this.loadedItems.value = this.loadedItems.peek().map(change)
  }

  private unknownOf(items: readonly T[], before: readonly T[]): readonly T[] {
    const { idOf } = this
    if (!idOf) return items
    const known = new Set(before.map(idOf))
    return items.filter((item) => !known.has(idOf(item)))
  }

  private put(before: readonly T[], page: Page<T, Cursor> | null) {
    const items = page?.items ?? []
    batch(() => {
      this.next = page?.next ?? null
      this.loadedItems.value = [...before, ...this.unknownOf(items, before)]
      this.end.value = { at: items.length > 0 && this.next !== null ? 'more' : 'over' }
    })
  }
}
