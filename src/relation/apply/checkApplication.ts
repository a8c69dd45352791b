/*
 * Asks the server whether one person may apply to another for a type, and turns its answer codes
 * into a `Verdict`. Refusals that a caller can act on come back without a message; the rest are
 * explained here.
 */
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { isObject } from '../../models/fieldTypes'
import { type RelationshipConfigModel, SeatQuote } from '../../models/intimacy'
import type { UserInfoModel } from '../../models/user'
import { showLoading } from '../../ui/loading'
import { showToast } from '../../ui/toast'
import { fetchRelationApplyCheck } from './applyApi'

/** Whether the person may apply for a relation. `hasCp` and `refused` were explained in a toast. */
export type Verdict =
  | { at: 'allowed' }
  | { at: 'noSeat'; quote: SeatQuote }
  | { at: 'notCloseEnough' }
  | { at: 'hasCp' }
  | { at: 'refused' }

export async function checkApplication(target: UserInfoModel, type: RelationshipConfigModel): Promise<Verdict> {
  const answer = await showLoading(() => fetchRelationApplyCheck(target.userId, type.id))
  if (answer.isSuccess) return { at: 'allowed' }
  // The price comes from the raw body of the refusal, which saves a second request. A body without
  // a `data` object is read as an empty one.
  if (answer.code === 19001) return { at: 'noSeat', quote: quoteIn(answer.rawData) }
  if (answer.code === 19002) return { at: 'notCloseEnough' }
  // Any other failure lands here and shows the server's own message.
  if (answer.code !== 19003 && answer.code !== 19004) {
    showToast(answer.errorMessage)
    return { at: 'refused' }
  }
  trackEvent('relation_cp_ensure_page_show')
  showToast(
    answer.code === 19003
      ? tr('CP是唯一限定关系，你已有CP啦请专一一点，可以考虑其他亲密关系哦~')
      : tr('CP是唯一限定关系，TA已有CP啦，可以考虑其他亲密关系哦~'),
  )
  return { at: 'hasCp' }
}

/** The refusal carries the price of the next seat. */
const quoteIn = (body: unknown) => SeatQuote.fromJson(isObject(body) && isObject(body.data) ? body.data : {})
