import type { RoomCmd } from '../../models/roomKinds'
import { handleMicApply } from './handleMicApply'
import { inviteMic } from './inviteMic'
import { kickoutMic } from './kickoutMic'
import { micApplyCntChange } from './micApplyCntChange'
import { adminGranted, adminRevoked, emceeGranted, emceeRevoked } from './roleChanges'
import { roomChange } from './roomChange'
import { roomEnter } from './roomEnter'
import { roomGiveGift } from './roomGiveGift'
import { roomLeave } from './roomLeave'
import type { RoomMessageKind } from './roomMessage'
import { roomMicMute } from './roomMicMute'
import { roomRichText } from './roomRichText'
import { seatsChange } from './seatsChange'
import { userKicked } from './userKicked'
import { wishGiftProcess, wishTasksUpdate } from './wishes'

/** What each kind of room message does and shows, by its name on the wire. */
export const roomMessageKinds: { readonly [C in RoomCmd]: RoomMessageKind } = {
  room_enter: roomEnter,
  room_leave: roomLeave,
  room_change: roomChange,
  room_rich_text: roomRichText,
  user_kicked: userKicked,
  grant_room_admin: adminGranted,
  revoke_room_admin: adminRevoked,
  grant_room_emcee: emceeGranted,
  revoke_room_emcee: emceeRevoked,

  seats_change: seatsChange,
  room_mic_mute: roomMicMute,
  mic_apply_cnt_change: micApplyCntChange,
  handle_mic_apply: handleMicApply,
  invite_mic: inviteMic,
  kickout_mic: kickoutMic,

  room_give_gift: roomGiveGift,
  wish_tasks_update: wishTasksUpdate,
  wish_gift_process: wishGiftProcess,
}
