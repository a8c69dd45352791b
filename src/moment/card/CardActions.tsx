/*
 * Draws the bottom row of a moment card: the greeting on the left, the like, comment and options
 * buttons on the right. All get the same moment; the like button changes the like by itself, and
 * this component adds tracking and opens the comment input or the options.
 */
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { ImageButton } from '../../ui/AppButton'
import { commentOnMoment } from '../comments/commentOnMoment'
import { CommentButton } from './CommentButton'
import { GreetAuthorButton } from './GreetAuthorButton'
import { LikeButton } from './LikeButton'
import { showMomentOptions } from './showMomentOptions'

/** What can be done with a moment without leaving its list. */
export function CardActions({ moment }: { moment: MomentModel }) {
  const comment = () => {
    trackEvent('moment_comment_click')
    return commentOnMoment(moment)
  }
  // On the person's own moment GreetAuthorButton draws nothing, and its `mr-auto` is gone with it;
  // `justify-end` then keeps the other buttons on the right.
  return (
    <footer class="flex w-full items-center justify-end">
      <GreetAuthorButton userId={moment.userId} class="mr-auto h-24 min-w-48 px-6" />
      <LikeButton moment={moment} class="min-w-72" onTap={() => trackEvent('moment_like_click')} />
      <CommentButton moment={moment} onTap={comment} class="min-w-64" />
      <ImageButton
        class="-mr-8 size-40"
        source="assets/icons/nav_more.png"
        label={tr('更多')}
        onTap={() => showMomentOptions(moment)}
      />
    </footer>
  )
}
