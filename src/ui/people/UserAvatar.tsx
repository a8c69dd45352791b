import './avatar.css'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { AppImage } from '../picture/AppImage'
import { openPerson } from './openPerson'
import { PartyLiveTag } from './PartyLiveTag'

/** Somebody's face. A tap opens their page. */
export function UserAvatar({ user, frameId = 0, isOnline, isLive, isCalm, scene, onTap, ...face }: Props) {
  const { size } = face
  const frame = find('DressUp').findAvatarFrameIcon(frameId)
  const open = onTap === undefined && user ? () => openPerson(user.userId, scene) : onTap
  const look = (
    <span class="relative isolate block shrink-0" style={{ width: `${size}px`, height: `${size}px` }}>
      {isLive && !isCalm && <span class="avatar-pulse" />}
      <Face source={user?.avatar} {...face} />
      {frame && <AppImage class="absolute inset-0 scale-130" source={frame} width={size} height={size} />}
      {isLive && <LiveMark size={size} />}
      {isOnline && <span class="avatar-online" />}
    </span>
  )
  if (!open) return look
  return (
    <AppButton label={user?.nickname || tr('头像')} onTap={open}>
      {look}
    </AppButton>
  )
}

interface FaceProps {
  source?: string | null
  /** From edge to edge, the border with it. */
  size: number
  borderWidth?: number
  borderColor?: string
}

/** Somebody's picture in a circle, or a default one. `UserAvatar` adds their frame, their state and a tap. */
export function Face({ source, size, borderWidth = 0, borderColor = '#fff' }: FaceProps) {
  const inside = size - 2 * borderWidth
  const look = { class: 'rounded-full', width: inside, height: inside }
  const nobody = <AppImage {...look} source="assets/icons/default_avator.png" />
  return (
    <span
      class="block shrink-0 overflow-hidden rounded-full bg-white/30"
      style={{
        width: `${size}px`,
        height: `${size}px`,
        // Lies under the picture: between the two, the page would shine through as a thin line.
        ...(borderWidth > 0 && { padding: `${borderWidth}px`, background: borderColor }),
      }}
    >
      <AppImage {...look} source={source} placeholder={nobody} errorView={nobody} />
    </span>
  )
}

interface Props extends Omit<FaceProps, 'source'> {
  /** Null: a place that nobody has taken. */
  user: { userId: number; avatar: string; nickname?: string } | null
  /** The frame that they wear: `user.avatarFrameId`. */
  frameId?: number
  isOnline?: boolean
  /** They are in a party now. */
  isLive?: boolean
  /** Leaves out the ring that spreads from somebody who is live. */
  isCalm?: boolean
  /** Where the face is, for the page that a tap opens. */
  scene?: string
  /** In place of opening their page. Null leaves the tap to what lies below. */
  onTap?: (() => unknown) | null
}

/** On the lower rim of the circle, or it would cover the chin. */
const LiveMark = ({ size }: { size: number }) => (
  <span class="absolute inset-0 translate-y-[18%]">
    <AppImage class="absolute inset-0" source="assets/images/room/float_window_fg.png" width={size} height={size} />
    <span class="absolute left-1/2 -translate-x-1/2" style={{ bottom: `${size / 10}px` }}>
      <PartyLiveTag size={size / 4} />
    </span>
  </span>
)
