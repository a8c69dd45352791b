import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { type RelationshipConfigModel, SeatQuote } from '../../models/intimacy'
import { isObject } from '../../models/kinds'
import type { UserInfoModel } from '../../models/user'
import { showLoading } from '../../ui/loading'
import { showToast } from '../../ui/toast'
import { fetchRelationApplyCheck } from './applyApi'

/** What the server says to a question that somebody wants to ask. The person has heard why where it is `refused`. */
export type Verdict =
  { at: 'may' } | { at: 'noSeat'; quote: SeatQuote } | { at: 'tooFar' } | { at: 'hasCp' } | { at: 'refused' }

export async function checkApplication(target: UserInfoModel, type: RelationshipConfigModel): Promise<Verdict> {
  const answer = await showLoading(() => fetchRelationApplyCheck(target.userId, type.id))
  if (answer.isSuccess) return { at: 'may' }
  if (answer.code === 19001) return { at: 'noSeat', quote: quoteIn(answer.rawData) }
  if (answer.code === 19002) return { at: 'tooFar' }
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

/** The refusal brings the price of the next seat along. */
const quoteIn = (body: unknown) => SeatQuote.fromJson(isObject(body) && isObject(body.data) ? body.data : {})
