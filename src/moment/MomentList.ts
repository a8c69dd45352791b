import { reactive } from '../core/reactive'
import { find } from '../core/services'
import type { MomentModel } from '../models/moment'
import { PagedListController } from '../ui/list/PagedListController'
import { momentActions } from './MomentActions'
import type { MomentsQuery } from './momentApi'

/** More are not asked about again: it is somewhat more than two pages. */
const MOST_RENEWED = 50

/** A list of moments: a feed of the square, or those of one person. Deleted ones leave it by themselves. */
export class MomentList extends PagedListController<MomentModel> {
  /** The long texts that the person has unfolded. */
  readonly unfolded = new Set<number>()
  readonly name: string
  /** Counts up whenever a moment that the person has just published appears on top. */
  readonly publishedCount = reactive(0)

  constructor(
    private kind: MomentsQuery['kind'],
    userId?: number,
  ) {
    const actions = momentActions()
    super(
      (after) => actions.fetch({ kind, userId, after }),
      ({ id }) => id,
    )
    this.keepUpToDate(...(kind === 'follow' ? (['follows'] as const) : []))
    this.name = `${kind}${userId ?? ''}`
    const hasOwn = kind === 'newest' || userId === find('UserStore').userId
    this.own(
      actions.listen({
        onGone: (isGone) => this.removeWhere(isGone),
        onPublished: () => hasOwn && void this.showPublished(),
      }),
    )
  }

  /** Recommended moments come in another order each time: those in the list are updated in their places instead. */
  protected override async renew() {
    const before = this.loadedItems.peek()
    if (this.kind !== 'recommend' || before.length === 0) return super.renew()
    const momentIds = before.slice(0, MOST_RENEWED).map(({ id }) => id)
    const { data } = await momentActions().fetch({ kind: 'batch', momentIds })
    if (!data) return
    const known = new Map(data.items.map((moment) => [moment.id, moment]))
    const isGone = ({ id }: MomentModel) => momentIds.includes(id) && !known.has(id)
    this.loadedItems.value = this.loadedItems
      .peek()
      .filter((moment) => !isGone(moment))
      .map((moment) => known.get(moment.id) ?? moment)
  }

  private async showPublished() {
    const { isSuccess } = await this.reloadFirstPage()
    if (isSuccess) this.publishedCount.value++
  }
}
