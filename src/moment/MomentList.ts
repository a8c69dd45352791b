import { reactive } from '../core/reactive'
import { find } from '../core/services'
import type { MomentModel } from '../models/moment'
import { PagedListController } from '../ui/list/PagedListController'
import { momentActions } from './MomentActions'
import type { AskedMoments } from './momentApi'

/** As many as one page brings, and some more. */
const MOST_RENEWED = 50

/** One of the lists of moments: a feed of the square, or somebody's days. What is gone leaves it by itself. */
export class MomentList extends PagedListController<MomentModel> {
  /** The long texts that the person has unfolded. */
  readonly unfolded = new Set<number>()
  readonly name: string
  /** How often the person's own news has come to it. */
  readonly ownNews = reactive(0)

  constructor(
    private kind: AskedMoments['kind'],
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
        onPublished: () => hasOwn && void this.showOwnNews(),
      }),
    )
  }

  /** The recommended come in another order each time: those that stand there are asked about, and stay in their places. */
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

  private async showOwnNews() {
    const { isSuccess } = await this.reloadFirstPage()
    if (isSuccess) this.ownNews.value++
  }
}
