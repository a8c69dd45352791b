import './soundCard.css'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { SoundCardPlayer } from './SoundCardPlayer'

/** Somebody's voice card: a tap plays it, and the seconds that are left run down. */
export const SoundCardItem = ({ player, background }: { player: SoundCardPlayer; background?: string }) => (
  <AppButton
    class={`h-28 gap-4 rounded-14 px-4 ${background ? '' : 'sound-card'}`}
    label={player.isOn.value ? tr('暂停') : tr('播放')}
    onTap={player.toggle}
  >
    <AppImage class="absolute inset-0 size-full rounded-14" source={background} />
    <AppImage
      class="relative"
      source={`assets/icons/sound_card_${player.isOn.value ? 'pause' : 'play'}.png`}
      width={20}
      height={20}
    />
    <span class="relative min-w-24 text-center font-number text-12 font-semibold">{player.secondsLeft}″</span>
  </AppButton>
)
