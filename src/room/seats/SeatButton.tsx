import { throttle } from '../../core/throttle'
import { tr } from '../../core/translations'
import { MicMode } from '../../models/room'
import { AppButton } from '../../ui/AppButton'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomController } from '../RoomController'
import { showMicApplicationsSheet } from './MicApplicationsSheet'

/** Takes a seat or leaves it, cancels an application, or opens the list of applications. */
export function SeatButton({ room }: { room: RoomController }) {
  const { seats } = room
  switch (seatButtonOf(room)) {
    case null:
      return <Pill text={tr('上麦')} onTap={null} />
    case 'micJoin':
      return <Pill text={tr('上麦')} onTap={() => throttle('request_mic', AGAIN_MS, () => void seats.takeMic())} />
    case 'micLeave':
      return (
        <Pill isCrowded text={tr('下麦')} onTap={() => throttle('leave_mic', AGAIN_MS, () => void seats.leaveMic())} />
      )
    case 'micApplying':
      return <WarmPill text={tr('申请中...')} onTap={() => askToCancel(room)} />
    case 'micManager':
      return (
        <WarmPill
          text={tr('麦位管理')}
          count={room.state.applicantCount.value}
          onTap={() => showMicApplicationsSheet(room)}
        />
      )
  }
}

type MicButtonType = 'micJoin' | 'micLeave' | 'micApplying' | 'micManager'

const AGAIN_MS = 1500

/**
 * Which button the person sees. Where people apply for a seat, managers answer them and the others wait. Null: it is not
 * known yet where they sit, or what they may do.
 */
export function seatButtonOf({ state, seats }: RoomController): MicButtonType | null {
  if (!state.seated.value) return null
  if (state.info.value?.micMode === MicMode.request) {
    if (!state.myInfo.value) return null
    if (state.hasManagerRights.value) return 'micManager'
    if (state.isApplying.value) return 'micApplying'
  }
  return seats.mySeat ? 'micLeave' : 'micJoin'
}

const askToCancel = ({ seats }: RoomController) =>
  showConfirmDialog('cancel_apply_mic_alert', {
    title: tr('是否取消申请'),
    onConfirm: () => void throttle('cancel_apply_mic', AGAIN_MS, () => void seats.cancelApplication()),
  })

interface Props {
  text: string
  /** Null: the place is kept, and nothing shows there yet. */
  onTap: (() => unknown) | null
}

/**
 * `isCrowded`: the button to mute oneself stands in the row too. Only the short Chinese words leave space for the picture.
 * Large letters leave none for both: the picture stands alone, and one can read where to write. Beside the button to mute
 * oneself it is another one than a microphone.
 */
const Pill = ({ text, isCrowded, onTap }: Props & { isCrowded?: boolean }) => (
  <AppButton
    class={`flex h-36 shrink-0 items-center gap-5 rounded-18 bg-black/30 px-12 text-14 text-white/60 @max-[374px]:px-8 @max-[374px]:text-12 ${onTap ? '' : 'invisible'}`}
    label={text}
    onTap={onTap}
    takesOneTap
  >
    <AppImage
      class={`@max-[374px]:hidden ${isCrowded ? 'not-lang-zh:hidden large:hidden' : 'large:block!'}`}
      source="assets/images/room/btn_join_mic.png"
      width={20}
      height={20}
    />
    {isCrowded && (
      <AppImage class="hidden large:block" source="assets/images/room/btn_leave_mic.png" width={20} height={20} />
    )}
    <span class="large:hidden">{text}</span>
  </AppButton>
)

const WarmPill = ({ text, count = 0, onTap }: Props & { count?: number }) => (
  <AppButton
    class="relative h-36 shrink-0 rounded-18 bg-linear-to-br from-[#ff8550] to-[#fed286] px-10 text-14"
    onTap={onTap}
  >
    {text}
    {count > 0 && (
      <span class="absolute -top-2 -right-2 grid h-14 min-w-14 place-items-center rounded-7 border border-white bg-white/80 px-2 font-number text-10 leading-none text-page">
        {count}
      </span>
    )}
  </AppButton>
)
