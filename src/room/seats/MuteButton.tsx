import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import type { RoomController } from '../RoomController'

/** Mutes the person on their seat, or unmutes them. While it says that they are muted, nobody hears them. */
export function MuteButton({ room: { audio, seats } }: { room: RoomController }) {
  if (!seats.mySeat) return null
  const isMuted = audio.isMuted.value
  return (
    <ImageButton
      class="size-36 shrink-0 rounded-full bg-black/30"
      imageSize={20}
      source={`assets/images/room/icon_bottom_${isMuted ? 'mute' : 'unmute'}.png`}
      label={isMuted ? tr('打开麦克风') : tr('静音')}
      onTap={() => audio.setMuted(!isMuted)}
    />
  )
}
