import { cancelThrottle, throttle } from '../../core/throttle'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import type { RoomController } from '../RoomController'

const KEY = 'mic_mute_click'
const AGAIN_MS = 1500

/** Mutes the person on their seat, or unmutes them. It shows what the microphone does, not what was tapped. */
export function MuteButton({ room: { audio, seats } }: { room: RoomController }) {
  if (!seats.mySeat) return null
  const isMuted = audio.isMicMuted.value
  const toggle = () => throttle(KEY, AGAIN_MS, () => void seats.setMuted(!isMuted).finally(() => cancelThrottle(KEY)))
  return (
    <ImageButton
      class="size-36 shrink-0 rounded-full bg-black/30"
      imageSize={20}
      source={`assets/images/room/icon_bottom_${isMuted ? 'mute' : 'unmute'}.png`}
      label={isMuted ? tr('打开麦克风') : tr('静音')}
      onTap={toggle}
    />
  )
}
