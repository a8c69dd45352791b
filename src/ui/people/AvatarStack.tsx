import { cappedCount } from '../../core/cappedCount'
import { Face } from './UserAvatar'

interface Props {
  avatars: readonly string[]
  size: number
  /** By how much each lies over the one before. */
  overlap: number
  maxShown: number
  /** How many there are in all, when `avatars` are only the first of them. */
  total?: number
  borderWidth?: number
}

/** Faces that lie over each other. The last place counts everybody when not all are seen. */
export function AvatarStack({ avatars, size, overlap, maxShown, total = avatars.length, borderWidth }: Props) {
  return (
    <span class="flex shrink-0">
      {avatars.slice(0, maxShown).map((avatar, at) => (
        <span key={at} class="shrink-0" style={{ marginInlineStart: `${at && -overlap}px` }}>
          {at + 1 === maxShown && maxShown < total ? (
            <span
              class="grid place-items-center rounded-full bg-black/70 font-number font-semibold text-white"
              style={{ width: `${size}px`, height: `${size}px`, fontSize: `${(size * 5) / 12}px` }}
            >
              {cappedCount(total, 99)}
            </span>
          ) : (
            <Face source={avatar} size={size} borderWidth={borderWidth} />
          )}
        </span>
      ))}
    </span>
  )
}
