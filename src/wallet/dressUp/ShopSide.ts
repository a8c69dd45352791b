/*
 * Loads the categories of one side of the shop, then builds a tab bar and a paged list for each
 * category that the app knows. The state goes from loading to failed or ready, and the lists can
 * be reached in the ready state alone.
 */
import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { isSeenHere, openSeenWhile } from '../../core/upToDate'
import { DressupKind, type ShopCategoryModel } from '../../models/shop'
import type { ApiResponse } from '../../net/ApiResponse'
import { inOnePage } from '../../net/inOnePage'
import { PagedListController } from '../../ui/list/PagedListController'
import { TabController } from '../../ui/tabs/TabController'

/**
 * Categories of a kind outside this list are dropped, since the app has no way to show them.
 */
const KINDS: readonly number[] = Object.values(DressupKind)

export interface Shelf<T> {
  kind: number
  name: string
  items: PagedListController<T>
}

type State<T> =
  { at: 'loading' } | { at: 'failed' } | { at: 'ready'; shelves: readonly Shelf<T>[]; tabs: TabController }

/** The mall or the backpack: a tab for each kind of things, and one list behind each. */
export class ShopSide<T> extends Controller {
  readonly state = reactive<State<T>>({ at: 'loading' })
  /**
   * Taken during construction and kept, because `load` needs it after an await.
   */
  private readonly isSeen = isSeenHere()

  constructor(
    private fetchTabs: () => Promise<ApiResponse<readonly ShopCategoryModel[]>>,
    private fetchItems: (kind: number) => Promise<ApiResponse<readonly T[]>>,
    private firstKind = 0,
  ) {
    super()
    void this.load()
  }

  load = async () => {
    this.state.value = { at: 'loading' }
    const { data } = await this.fetchTabs()
    // The side may have closed during the request; tabs and lists made now would come after its
    // disposal.
    if (this.isClosed) return
    const known = data?.filter(({ type }) => KINDS.includes(type)) ?? []
    // A failed request and an answer without a known category end the same way.
    if (known.length === 0) {
      this.state.value = { at: 'failed' }
      return
    }
    // Searched among the known categories, as the index must fit the shelves. If the kind is
    // absent, -1 becomes 0 and the first tab opens.
    const first = known.findIndex(({ type }) => type === this.firstKind)
    const tabs = this.own(openSeenWhile(this.isSeen, () => new TabController(Math.max(0, first))))
    const listOf = (kind: number) => new PagedListController<T>(inOnePage(() => this.fetchItems(kind))).keepUpToDate()
    const shelves = known.map(({ type, name }, at) => ({
      kind: type,
      name,
      items: this.own(tabs.openOn(at, () => listOf(type))),
    }))
    this.state.value = { at: 'ready', tabs, shelves }
  }

  /** Something came or went: what stands there is asked for again. */
  freshen() {
    const state = this.state.peek()
    if (state.at === 'ready') for (const { items } of state.shelves) items.freshen()
  }

  /**
   * Undefined while loading, after a failure and for a kind without a shelf, so callers have to
   * allow for that.
   */
  listOf(kind: number) {
    const state = this.state.peek()
    return state.at === 'ready' ? state.shelves.find((shelf) => shelf.kind === kind)?.items : undefined
  }
}
