/*
 * Fetches the categories, leaves out those of an unknown kind and builds a tab with a paged list
 * for each of the others. `state` moves from loading to failed or ready, and `load` can be called
 * again to start over. The functions given to the constructor decide where tabs and items come
 * from, so the class knows nothing of either source.
 */
import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { currentVisibility, openSeenWhile } from '../../core/upToDate'
import { DressupKind, type ShopCategoryModel } from '../../models/shop'
import type { ApiResponse } from '../../net/ApiResponse'
import { asSinglePage } from '../../net/asSinglePage'
import { PagedListController } from '../../ui/list/PagedListController'
import { TabController } from '../../ui/tabs/TabController'

/**
 * A category of a type not listed here gets no tab.
 */
const KINDS: readonly number[] = Object.values(DressupKind)

interface Category<T> {
  kind: number
  name: string
  items: PagedListController<T>
}

type State<T> =
  | { at: 'loading' }
  | { at: 'failed'; answer: ApiResponse<unknown> }
  | { at: 'ready'; categories: readonly Category<T>[]; tabs: TabController }

/** The content of the mall or of the backpack: a tab for each category, with a list of its items. */
export class CategoryTabs<T> extends Controller {
  readonly state = reactive<State<T>>({ at: 'loading' })
  /**
   * Taken at construction, before `load` starts; the tabs that need it are created after a wait.
   */
  private readonly isSeen = currentVisibility()

  constructor(
    private fetchTabs: () => Promise<ApiResponse<readonly ShopCategoryModel[]>>,
    private fetchItems: (kind: number) => Promise<ApiResponse<readonly T[]>>,
    private idOf: (item: T) => number,
    private firstKind = 0,
  ) {
    super()
    void this.load()
  }

  load = async () => {
    // Checked again after the wait, so that an outdated answer does not overwrite the state of a
    // newer load.
    const fresh = this.latest('load')
    this.state.value = { at: 'loading' }
    const answer = await this.fetchTabs()
    if (!fresh()) return
    const known = answer.data?.filter(({ type }) => KINDS.includes(type)) ?? []
    // A failed request has no data and ends here too, as does an answer without a single known
    // category. The answer is kept in the state for whoever shows the failure.
    if (known.length === 0) {
      this.state.value = { at: 'failed', answer }
      return
    }
    // Counted among the known categories, as the tabs are: if the first of three is unknown, the
    // third has index 1. A kind that is not found gives -1, which becomes the first tab.
    const first = known.findIndex(({ type }) => type === this.firstKind)
    const tabs = this.own(openSeenWhile(this.isSeen, () => new TabController(Math.max(0, first))))
    // Creates a list, unlike the method of the same name, which looks up one that exists.
    const listOf = (kind: number) =>
      new PagedListController(
        asSinglePage(() => this.fetchItems(kind)),
        this.idOf,
      ).keepUpToDate()
    // `at` is the index of the tab as well, so `categories` and the tabs must keep the same order.
    const categories = known.map(({ type, name }, at) => ({
      kind: type,
      name,
      items: this.own(tabs.openOn(at, () => listOf(type))),
    }))
    // Set last, so that whoever sees `ready` finds the tabs and all lists in place.
    this.state.value = { at: 'ready', tabs, categories }
  }

  /** Loads the lists again: something was added or removed. */
  freshen() {
    const state = this.state.peek()
    // Before `ready` there are no lists, and those that a running load creates are new anyway.
    if (state.at === 'ready') for (const { items } of state.categories) items.freshen()
  }

  listOf(kind: number) {
    // Undefined while loading, after a failure, or for a kind that has no tab. Peeking does not
    // subscribe the caller to later states.
    const state = this.state.peek()
    return state.at === 'ready' ? state.categories.find((category) => category.kind === kind)?.items : undefined
  }
}
