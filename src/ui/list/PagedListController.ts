import { Controller } from '../../core/Controller'
import { logError } from '../../core/log'
import { retryOnceReachable } from '../../core/reachability'
import { batch, reactive } from '../../core/reactive'
import { nextMoment } from '../../core/serverValue'
import { type DataKind, onChanged, upToDate } from '../../core/upToDate'
import { deepEquals } from '../../models/deepEquals'
import type { ApiResponse } from '../../net/ApiResponse'
import type { CursorPage } from '../../net/fetchCursorPage'
import { findPlace, type RowId, type RowsInView } from './findPlace'

/** What follows the last loaded item. */
type ListEnd = { at: 'more' } | { at: 'loading' } | { at: 'failed'; answer: ApiResponse<unknown> } | { at: 'over' }

type FetchPage<T, Cursor> = (after: Cursor | null) => Promise<ApiResponse<CursorPage<T, Cursor>>>

/** Changes the items. It runs again over older answers: what it has done already it leaves alone. */
type Edit<T> = (items: readonly T[], isWhole: boolean) => readonly T[]

/** If more rows than these have come above what somebody reads, the list shows its beginning instead. */
const MOST_NEW = 200

/** Nobody changes more while a request is under way. */
const MOST_EDITS = 100

/** An empty page ends a list. So does a cursor that has been asked with: its pages would begin anew, without end. */
function nextAfter<T, Cursor>(page: CursorPage<T, Cursor> | null, asked: readonly Cursor[]): Cursor | null {
  const next = page?.items.length ? page.next : null
  return asked.some((before) => deepEquals(before, next)) ? null : next
}

/** A long list that is loaded page by page, as its view needs them. */
export class PagedListController<T, Cursor = string> extends Controller {
  /** The items of all pages. */
  readonly loadedItems = reactive<readonly T[]>([])
  readonly end = reactive<ListEnd>({ at: 'more' })
  /** Tells what can be seen of the list. Its view sets it. */
  rowsInView: () => RowsInView | null = () => null
  private next: Cursor | null = null
  /** The cursors of the pages that are loaded. */
  private asked: Cursor[] = []
  private loading: Promise<void> | null = null
  /** What was changed here: answers to earlier questions do not undo it. */
  private readonly edits: { edit: Edit<T>; at: number }[] = []
  private renewal: ReturnType<typeof upToDate> | null = null

  constructor(
    private fetchPage: FetchPage<T, Cursor>,
    /** Tells the items apart: each stands in the list once, and its row keeps its state and its place. */
    readonly idOf: (item: T) => RowId,
  ) {
    super()
  }

  /**
   * Loads the list again whenever `upToDate` says so, as far as it is read. What is read stays in its place. A row that
   * its person removes on the page itself, by a change of data in `on`, stays until they come back to it.
   */
  keepUpToDate(...on: DataKind[]): this {
    this.renewal = this.own(upToDate(() => this.renew(), { on, isCalm: true }))
    return this
  }

  /** Also tries a failed page again each time that this data has changed. */
  retryOn(kind: DataKind): this {
    this.own(onChanged(kind, () => void (this.end.peek().at === 'failed' && this.loadMore())))
    return this
  }

  /** Loads the list again, unless it has just come. */
  freshen() {
    if (this.end.peek().at !== 'more' || this.loadedItems.peek().length > 0) this.renewal?.freshen()
  }

  /** Loads the list again as far as it is read: from then on it is what the server has. */
  renew(): Promise<unknown> {
    if (this.end.peek().at === 'failed' && this.loadedItems.peek().length === 0) return this.loadMore()
    return this.loadAnew((items) => this.reachesPlace(items))
  }

  private async loadAnew(isEnough: (items: readonly T[]) => boolean) {
    const fresh = this.latest('reload')
    const askedAt = nextMoment()
    const asked: Cursor[] = []
    let answer = await this.fetchFirst()
    let items = answer.data?.items ?? []
    while (fresh() && answer.isSuccess) {
      const next = nextAfter(answer.data, asked)
      if (next === null || isEnough(items)) {
        this.replacePages({ items, next }, askedAt)
        this.asked = asked
        break
      }
      asked.push(next)
      answer = await this.fetchPage(next)
      items = [...items, ...this.withoutKnown(answer.data?.items ?? [], items)]
    }
    return answer
  }

  private fetchFirst() {
    const page = this.fetchPage(null)
    return this.renewal ? this.renewal.note(page) : page
  }

  /** The ids of the rows that these items are drawn as: one for each, unless a list says otherwise. */
  rowIdsOf = (items: readonly T[]): readonly RowId[] => items.map(this.idOf)

  /** Whether a newer list goes as far as the screen does, once the place that is read stands where it stood. */
  private reachesPlace(items: readonly T[]): boolean {
    const inView = this.rowsInView()
    const ids = this.rowIdsOf(items)
    if (!inView || ids.length > inView.to + MOST_NEW) return true
    if (inView.isAtStart) return ids.length >= inView.to
    const place = findPlace(inView, ids)
    return !!place?.isCertain && ids.length - place.now >= inView.to - place.before
  }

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
    const askedAt = nextMoment()
    if (this.next !== null) this.asked.push(this.next)
    const answer = await (this.next === null ? this.fetchFirst() : this.fetchPage(this.next))
    if (!fresh()) return
    if (!answer.isSuccess) {
      this.end.value = { at: 'failed', answer }
      logError(`fetch page data: ${answer.errorMessage}`)
      this.own(retryOnceReachable(() => fresh() && this.loadMore()))
    } else this.put(this.loadedItems.peek(), answer.data, askedAt)
  }

  /** Empties the list and loads it from the start. */
  refresh = () => {
    this.latest('reload')
    this.latest('page')
    batch(() => {
      this.next = null
      this.asked = []
      this.loadedItems.value = []
      this.end.value = { at: 'more' }
    })
    return this.loadMore()
  }

  /** Loads the first page again while the old ones still show. They stay if it fails. */
  reloadFirstPage = () => this.loadAnew(() => true)

  replacePages(page: CursorPage<T, Cursor> | null, askedAt = nextMoment()) {
    // A page that is still loading would be put behind items that are gone.
    this.latest('page')
    this.asked = []
    this.put([], page, askedAt)
  }

  removeWhere(isGone: (item: T) => boolean) {
    this.edit((items) => items.filter((item) => !isGone(item)))
  }

  mapItems(change: (item: T) => T) {
    this.edit((items) => items.map(change))
  }

  protected edit(edit: Edit<T>) {
    this.edits.push({ edit, at: nextMoment() })
    if (this.edits.length > MOST_EDITS) this.edits.shift()
    this.loadedItems.value = edit(this.loadedItems.peek(), this.end.peek().at === 'over')
  }

  private withoutKnown(items: readonly T[], before: readonly T[]): readonly T[] {
    const known = new Set(before.map(this.idOf))
    return items.filter((item) => {
      const id = this.idOf(item)
      return !known.has(id) && known.add(id)
    })
  }

  private put(before: readonly T[], page: CursorPage<T, Cursor> | null, askedAt: number) {
    const items = page?.items ?? []
    const next = nextAfter(page, this.asked)
    const isWhole = next === null
    const all = [...before, ...this.withoutKnown(items, before)]
    batch(() => {
      this.next = next
      this.loadedItems.value = this.edits
        .filter(({ at }) => at > askedAt)
        .reduce<readonly T[]>((edited, { edit }) => edit(edited, isWhole), all)
      this.end.value = { at: isWhole ? 'over' : 'more' }
    })
  }
}
