import { reactive } from '../core/reactive'
import { find } from '../core/services'
import type { MomentModel } from '../models/moment'
import { PagedListController } from '../ui/list/PagedListController'
import { momentActions } from './MomentActions'
import type { AskedMoments } from './momentApi'

/** One of the lists of moments: a feed of the square, or somebody's days. What is gone leaves it by itself. */
export class MomentList extends PagedListController<MomentModel> {
  /** The long texts that the person has unfolded. */
  readonly unfolded = new Set<number>()
  readonly name: string
  /** How often the person's own news has come to it. */
  readonly ownNews = reactive(0)

  constructor(kind: AskedMoments['kind'], userId?: number) {
    const actions = momentActions()
    super(
      (after) => actions.fetch({ kind, userId, after }),
      ({ id }) => id,
    )
    // The recommended come in another order each time.
    if (kind !== 'recommend') this.keepUpToDate(...(kind === 'follow' ? (['follows'] as const) : []))
    this.name = `${kind}${userId ?? ''}`
    const hasOwn = kind === 'newest' || userId === find('UserStore').userId
    this.own(
      actions.listen({
        onGone: (isGone) => this.removeWhere(isGone),
        onPublished: () => hasOwn && void this.showOwnNews(),
      }),
    )
  }

  private async showOwnNews() {
    const { isSuccess } = await this.reloadFirstPage()
    if (isSuccess) this.ownNews.value++
  }
}
