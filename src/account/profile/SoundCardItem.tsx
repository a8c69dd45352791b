/*
 * Draws the pill with a play button, the seconds left and, if wanted, a heart. It keeps no state:
 * playback is read from the player, the like from the like object, and taps go straight to their
 * toggle methods. The spoken label repeats the action and the seconds, since the icon alone says
 * neither.
 */
import './soundCard.css'
import { tr } from '../../core/translations'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { SoundCardLike } from './SoundCardLike'
import type { SoundCardPlayer } from './SoundCardPlayer'

interface Props {
  /**
   * Owned by the caller, which also has to dispose of it.
   */
  player: SoundCardPlayer
  /** Null: nobody likes their own voice. */
  like?: SoundCardLike | null
  /**
   * Picture behind the pill. Without one, the `sound-card` class styles it instead.
   */
  background?: string
}

/** Somebody's voice card: a tap plays it, and the seconds that are left run down. */
export const SoundCardItem = ({ player, like, background }: Props) => (
  <div class={`relative flex h-28 shrink-0 items-center gap-6 rounded-14 px-4 ${background ? '' : 'sound-card'}`}>
    <AppImage class="absolute inset-0 size-full rounded-14" source={background} />
    <AppButton
      class="gap-4"
      label={`${player.isOn.value ? tr('暂停') : tr('播放')} ${player.secondsLeft.value}″`}
      onTap={player.toggle}
    >
      <AppImage source={`assets/icons/sound_card_${player.isOn.value ? 'pause' : 'play'}.png`} width={20} height={20} />
      <span class="min-w-24 text-center font-number text-12 font-semibold">{player.secondsLeft}″</span>
    </AppButton>
    {like && (
      <ImageButton
        class="size-20"
        source={`assets/icons/sound_card_${like.isOn ? 'liked' : 'unliked'}.png`}
        imageSize={20}
        label={like.isOn ? tr('取消喜欢') : tr('喜欢这个声音')}
        onTap={like.toggle}
        takesOneTap
      />
    )}
  </div>
)
