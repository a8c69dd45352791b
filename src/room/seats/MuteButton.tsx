import { useEffect } from 'preact/hooks'
import { preloadPictures } from '../../core/assets'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import type { RoomController } from '../RoomController'

const MUTED = 'assets/images/room/icon_bottom_mute.png'
const HEARD = 'assets/images/room/icon_bottom_unmute.png'

/** Mutes the person on their seat, or unmutes them. While it says that they are muted, nobody hears them. */
export function MuteButton({ room: { audio, seats } }: { room: RoomController }) {
  // Until the other picture has come, the button would go on to say the opposite.
  useEffect(() => preloadPictures(MUTED, HEARD), [])
  if (!seats.mySeat) return null
  const isMuted = audio.isMuted.value
  return (
    <ImageButton
      class="size-36 shrink-0 rounded-full bg-black/30"
      imageSize={20}
      source={isMuted ? MUTED : HEARD}
      label={isMuted ? tr('打开麦克风') : tr('静音')}
      onTap={() => audio.setMuted(!isMuted)}
    />
  )
}
