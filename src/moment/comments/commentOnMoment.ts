/*
 * Opens the comment input for a moment, sends the text through the moment actions and confirms a
 * success with a toast.
 */
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { closeWhenDone } from '../../net/closeWhenDone'
import { runAction } from '../../ui/runAction'
import { showToast } from '../../ui/toast'
import { momentActions } from '../MomentActions'
import { showCommentInput } from './showCommentInput'

/** Lets the person comment on a moment where it stands in a list. */
export const commentOnMoment = (moment: MomentModel) =>
  showCommentInput({
    async onSubmit(text, sheet) {
      // Tracked before the request, so attempts that fail are counted too.
      trackEvent('moment_comment_submit')
      const send = () => momentActions().comment(moment.id, { momentId: moment.id }, text)
      const answer = await runAction(null, () => closeWhenDone(sheet, send()))
      // False keeps the sheet open with its text, ready for another try.
      if (!answer) return false
      showToast(tr('已回复'))
      return true
    },
  })
