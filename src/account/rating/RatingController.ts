import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { closeWhenDone } from '../../net/closeWhenDone'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { postGrade, rateFiveStars } from './rateApp'

export const STARS = 5
/** So long a fifth star can still be corrected. */
const CORRECTION_MS = 200

/** The dialog that asks for stars and, below five, for a suggestion. */
export class RatingController extends Controller {
  readonly score = reactive(0)
  /** Fewer than all stars: the dialog asks what could be better. */
  readonly isWriting = reactive(false)
  readonly suggestion = reactive('')

  constructor(private dialog: Layer<undefined, number>) {
    super()
  }

  rate = (score: number) => {
    this.score.value = score
    const isLast = this.latest('rate')
    if (score === STARS) this.later(CORRECTION_MS, () => isLast() && this.sendFiveStars())
  }

  /** What the button does as long as there are only stars. */
  confirm = () => {
    trackEvent('comments_guide_get_dimond_click')
    const score = this.score.peek()
    if (score === 0) showToast(tr('请先选中5颗星星哦~'))
    else if (score === STARS) this.sendFiveStars()
    else this.isWriting.value = true
  }

  private sendFiveStars() {
    rateFiveStars()
    this.dialog.close(STARS)
  }

  suggest = async () => {
    trackEvent('comments_guide_suggestion_5star_click', { click_content: '提交建议' })
    const score = this.score.peek()
    const text = this.suggestion.peek().trim()
    if (!(await runAction(this, () => closeWhenDone(this.dialog, postGrade(score, text)), '评价失败'))) return
    this.dialog.close(score)
    showToast(tr('感谢您的评价'))
  }

  close = () => {
    if (this.isWriting.peek()) trackEvent('comments_guide_suggestion_5star_click', { click_content: '取消' })
    this.dialog.close()
  }
}
