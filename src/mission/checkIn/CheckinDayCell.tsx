/*
 * Draws one day of the check-in week for both the card and the dialog, which give it its size
 * through `class`. A day without a title gets its number instead. An amount below 1 leaves a
 * no-break space, so the line keeps its height.
 */
import { tr } from '../../core/translations'
import type { CheckinInfo } from '../../models/mission'
import { Diamond } from '../../ui/Diamond'
import { AppImage } from '../../ui/picture/AppImage'
import type { CheckinDayState } from './checkinDays'

/**
 * A new state without a look here does not compile. For a signed day the blur goes on the children
 * of the `contents` span, which has no box of its own, and so the check mark beside it stays
 * sharp.
 */
const LOOKS: Readonly<Record<CheckinDayState, string>> = {
  signed: 'bg-[#f9e5de]/50 text-muted',
  today: 'bg-linear-to-b from-[#ff6a2f] to-[#fedb6a] text-white',
  unsigned: 'bg-[#fffaf2] text-muted ring-1 ring-[#f8e4cc] ring-inset',
}

interface Props {
  info: CheckinInfo
  state: CheckinDayState
  class?: string
}

/** One day of the check-in week. */
export const CheckinDayCell = ({ info, state, class: look = '' }: Props) => (
  <li
    class={`relative flex shrink-0 flex-col items-center justify-between overflow-hidden rounded-12 py-6 ${LOOKS[state]} ${look}`}
    data-state={state}
  >
    <span class={`contents ${state === 'signed' ? '*:blur-[1.5px]' : ''}`}>
      <span class="text-12 whitespace-nowrap">{info.title || tr('第#天').replace('#', String(info.day))}</span>
      <Diamond size={28} source="assets/icons/diamond_white_border.png" />
      <span class={`font-number text-14 font-semibold ${state === 'today' ? '' : 'text-[#ff726a]'}`}>
        {info.diamondAmount >= 1 ? `+${info.diamondAmount}` : '\u00a0'}
      </span>
    </span>
    {state === 'signed' && (
      <AppImage
        class="absolute inset-0 m-auto"
        source="assets/icons/checked_green.png"
        width={32}
        height={32}
        alt={tr('已签到')}
      />
    )}
  </li>
)
