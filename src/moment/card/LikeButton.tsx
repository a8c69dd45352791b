import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { momentActions } from '../MomentActions'
import { CountButton } from './CountButton'

/** The heart of a moment. A tap draws it alone. */
export function LikeButton({ moment, class: look }: { moment: MomentModel; class?: string }) {
  const like = momentActions().likeOf(moment)
  const toggle = () => {
    trackEvent('moment_like_click')
    like.toggle()
  }
  return (
    <CountButton
      class={look}
      icon={like.isOn ? 'assets/icons/heart_light.png' : 'assets/icons/heart.png'}
      label={like.isOn ? tr('取消赞') : tr('赞')}
      count={like.count}
      onTap={toggle}
    />
  )
}
