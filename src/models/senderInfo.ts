import { RoomRole } from './room'
import type { MineInfoModel } from './session'

/** Facts about the writer of a comment in a room. The server adds them, so that nobody has to load them. */
interface SenderInfo {
  avatarFrameId: number
  medalIds: readonly number[]
  isAnchor: boolean
  level: number | null
  chatBubbleId: number
  isVip: boolean
}

/** Six fields, separated by "|": frame, medals, role in the room, level, bubble, and whether they are VIP. */
export const writeSenderInfo = (mine: MineInfoModel | null, role: number | null, now: number): string =>
  [
    mine?.avatarFrameId ?? '',
    mine?.medalIds.join(',') ?? '',
    role ?? '',
    mine?.level ?? '',
    mine?.chatBubbleId ?? '',
    mine?.isVipActive(now) ? 1 : 0,
  ].join('|')

export function readSenderInfo(text: string | null): SenderInfo | null {
  const parts = (text ?? '').split('|')
  if (parts.length < 6) return null
  const numberAt = (at: number) => (/^-?\d+$/.test(parts[at]!) ? Number(parts[at]) : null)
  return {
    avatarFrameId: numberAt(0) ?? 0,
    medalIds: parts[1] ? parts[1].split(',').map((id) => Number.parseInt(id, 10) || 0) : [],
    isAnchor: numberAt(2) === RoomRole.anchor,
    level: numberAt(3),
    chatBubbleId: numberAt(4) ?? 0,
    isVip: numberAt(5) === 1,
  }
}
