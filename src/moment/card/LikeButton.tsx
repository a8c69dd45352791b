import { tr } from '../../core/translations'
import type { MomentModel } from '../../models/moment'
import { momentActions } from '../MomentActions'
import { CountButton } from './CountButton'

interface Props {
  moment: MomentModel
  /** Called before the like changes. */
  onTap?: () => void
  class?: string
}

/** The heart of a moment, with its likes. It is a component of its own, so that a tap draws nothing else again. */
export function LikeButton({ moment, onTap, class: look }: Props) {
  const like = momentActions().likeOf(moment)
  const toggle = () => {
    onTap?.()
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
