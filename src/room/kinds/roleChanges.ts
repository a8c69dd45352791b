/*
 * Makes four message handlers from one function: each changes the person's own role in the room's
 * state and tells them with a toast.
 */
import { find } from '../../core/services'
import { type AppText, tr } from '../../core/translations'
import { RoomRole } from '../../models/room'
import type { AboutUser } from '../../models/roomKinds'
import { showToast } from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { roomMessage } from './roomMessage'

/** Everybody receives it, but only the person concerned is told. */
const roleChange = (role: number, isGranted: boolean, text: AppText) => ({
  apply({ state }: RoomController, { user }: AboutUser) {
    if (user.userId !== find('UserStore').userId) return
    // Skips what changes nothing. Making an admin admin again gives true === true; taking admin
    // from a compere gives false === false, so they stay compere instead of falling to member.
    if ((state.myInfo.peek()?.role === role) === isGranted) return
    state.myInfo.change({ role: isGranted ? role : RoomRole.member })
    showToast(tr(text))
  },
})

const { admin, compere } = RoomRole

export const adminGranted = roomMessage('grant_room_admin', roleChange(admin, true, '您已被设置为房间管理员'))
export const adminRevoked = roomMessage('revoke_room_admin', roleChange(admin, false, '你已被取消房管权限'))
export const emceeGranted = roomMessage('grant_room_emcee', roleChange(compere, true, '您已被设置为房间主持'))
export const emceeRevoked = roomMessage('revoke_room_emcee', roleChange(compere, false, '你已被取消房间主持权限'))
