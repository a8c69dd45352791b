import { reactive } from '../core/reactive'
import { find } from '../core/services'
import type { MomentModel } from '../models/moment'
import { PagedListController } from '../ui/list/PagedListController'
import { momentActions } from './MomentActions'
import { MOST_MOMENTS, type MomentsQuery } from './momentApi'

/** A list of moments: a feed of the square, or those of one person. Deleted ones leave it by themselves. */
export class MomentList extends PagedListController<MomentModel> {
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

  /** Recommended moments come in another order each time: those in view are updated in their places instead. */
  override async renew() {
    const { from } = this.rowsInView()
    const momentIds = this.loadedItems
      .peek()
      .slice(from, from + MOST_MOMENTS)
      .map(({ id }) => id)
    if (this.kind !== 'recommend' || momentIds.length === 0) return super.renew()
    const { data } = await momentActions().fetch({ kind: 'batch', momentIds })
    if (!data) return
    const known = new Map(data.items.map((moment) => [moment.id, moment]))
    const asked = new Set(momentIds)
    this.removeWhere(({ id }) => asked.has(id) && !known.has(id))
    this.mapItems((moment) => known.get(moment.id) ?? moment)
  }

  private async showPublished() {
    const { isSuccess } = await this.reloadFirstPage()
    if (isSuccess) this.publishedCount.value++
  }
}
