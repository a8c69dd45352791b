/*
 * Draws a CountButton with the comment icon, whose number is the `value` that `commentCountOf`
 * gives for the moment; what a tap does is left to the caller.
 */
import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { momentActions } from '../MomentActions'
import { CountButton } from './CountButton'

interface Props {
  moment: MomentModel
  onTap: () => unknown
  class?: string
}

/** How many comments there are. A tap writes one. */
export const CommentButton = ({ moment, ...props }: Props) => (
  <CountButton
    icon="assets/icons/comment.png"
    label={tr('评论')}
    count={momentActions().commentCountOf(moment).value}
    {...props}
  />
)
