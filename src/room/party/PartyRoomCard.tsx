import './partyCard.css'
import { tr } from '../../core/translations'
import type { PartyModel } from '../../models/party'
import { AppButton } from '../../ui/AppButton'
import { AvatarStack } from '../../ui/people/AvatarStack'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { AppImage } from '../../ui/picture/AppImage'
import { coverColors } from './coverColors'

interface Props {
  room: PartyModel
  /** The card is out of sight: its animation stops. */
  isPaused: boolean
  onTap: () => unknown
}

/** A room to enter, in the colours of its cover. */
export function PartyRoomCard({ room, isPaused, onTap }: Props) {
  const { value: colors } = coverColors(room.cover)
  const corner = room.icon?.topLeft[0]
  return (
    <div style={colors ? { '--color': colors.color, '--haze': `url(${colors.haze})` } : undefined}>
      <AppButton class={`party-card ${colors ? 'has-colors' : ''}`} onTap={onTap}>
        <AppImage class="party-card-cover" source={room.cover} width={164} height={164} />
        {corner && <AppImage class="absolute top-8 left-12" source={corner} height={20} fit="fit-height" />}
        <span class="party-card-panel">
          <span dir="auto" class="block truncate text-14 font-semibold">
            {room.title}
          </span>
          <span class="mt-4 flex items-center gap-4 text-12 text-white/60">
            <AvatarStack avatars={room.memberAvatars} size={14} overlap={4} maxShown={5} total={room.memberCnt} />
            <span class="flex-1" />
            {room.memberCnt > 0 && (
              <span class="font-number">
                <span class="sr-only">{tr('在线用户')} </span>
                {room.memberCnt}
              </span>
            )}
            <PartyLiveTag size={10} isYellow isPaused={isPaused} />
          </span>
        </span>
      </AppButton>
    </div>
  )
}

/** Placeholders while the rooms load, as many as fit on a screen. */
export const WaitingCards = () => (
  // Keys stop here: otherwise they would reach nothing on this tab until its rooms are there.
  <div class="grid grid-cols-2 gap-10" role="progressbar" aria-label={tr('加载中')} tabIndex={0}>
    {Array.from({ length: 6 }, (_, at) => (
      <div key={at} class="party-card">
        <span class="party-card-cover bg-white/5" />
        <span class="party-card-panel">
          <span class="block h-18 w-100 rounded-4 bg-[#282831]" />
          <span class="mt-8 block h-14 w-58 rounded-4 bg-[#282831]" />
        </span>
      </div>
    ))}
  </div>
)
