/*
 * Offers a manager the room's title and its lists of people. Both ways lead off this sheet: the
 * title is edited in an input sheet opened after this one closes, and a list opens as a page in
 * its place. The rows for admins and comperes depend on the person's role and the kind of room,
 * while the title and the blacklist have theirs in any case.
 */
import { fetchOtherText } from '../../account/accountApi'
import { replaceWith } from '../../core/navigation'
import { atHand, screen } from '../../core/Slot'
import { type AppText, tr } from '../../core/translations'
import { RandomTextScene } from '../../models/randomText'
import { RoomMode } from '../../models/room'
import { longestTitleAfter } from '../../models/roomTitle'
import { AppButton } from '../../ui/AppButton'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { openSheet } from '../../ui/layers/open'
import { showInputSheet } from '../../ui/layers/showInputSheet'
import { AppImage } from '../../ui/picture/AppImage'
import { runAction } from '../../ui/runAction'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { updateRoom } from './adminApi'
import type { ManageUsersListType } from './ManageUsersListController'

class RoomManage extends RoomSheetController {
  /**
   * Worked out once as the sheet opens, so later news of the role or the room does not add or
   * remove rows. An owner in a room of the normal mode gets false; an owner whose room info is
   * still unknown gets true, as undefined differs from that mode.
   */
  readonly hasRoles = this.room.state.isRoomOwner.peek() && this.room.state.info.peek()?.roomMode !== RoomMode.normal

  editTitle = () => {
    // The room is taken out first because the work goes on after this sheet has closed. The title
    // request is therefore run for the room, not for this controller, which goes with its sheet.
    const { room } = this
    const title = room.state.info.peek()?.title ?? ''
    this.sheet.close()
    void showInputSheet({
      title: tr('房间标题'),
      maxLength: longestTitleAfter(title),
      initialText: title,
      // Passes on the text that stands in the field now, not the title at opening.
      randomText: async (now) => (await fetchOtherText(now, RandomTextScene.roomTitle)).data,
      // What was written stays until the server has taken it.
      confirmCheck: async (text) => Boolean(await runAction(room, () => updateRoom(room.id, { title: text }))),
    })
  }

  /**
   * The type and the room's id are what `ManageUsersListController` reads from its page: the type
   * selects the list, and the id says whose list it is.
   */
  openList = (type: ManageUsersListType) =>
    void replaceWith('/manageUsersList', { arguments: { type, roomId: this.room.id } })
}

const manage = atHand(
  screen(
    (sheet: RoomManage['sheet']) => new RoomManage(sheet),
    (room) => <RoomManageSheet manage={room} />,
  ),
)

/** Changes the title of a room, and leads to its lists of admins, comperes and blacklisted people. */
export const showRoomManageSheet = (room: RoomController) =>
  openSheet('/room_manage_sheet', manage, { room }, { barrierOpacity: 0 })

const RoomManageSheet = ({ manage: { room, hasRoles, editTitle, openList } }: { manage: RoomManage }) => (
  <BottomSheetFrame class="pb-12!">
    <h2 class="pt-16 pb-8 text-center text-16 font-semibold">{tr('房间管理')}</h2>
    <Row label="房间标题" value={room.state.info.value?.title} onTap={editTitle} />
    {hasRoles && <Row label="房间管理员" onTap={() => openList('manageUsers')} />}
    {hasRoles && <Row label="房间主持" onTap={() => openList('compereList')} />}
    <Row label="房间黑名单" onTap={() => openList('blackList')} />
  </BottomSheetFrame>
)

/**
 * Without a `value` the middle span stays empty but still stretches, which keeps the arrow at the
 * far end.
 */
const Row = ({ label, value, onTap }: { label: AppText; value?: string; onTap: () => unknown }) => (
  <AppButton class="h-56 w-full gap-12 px-20 text-16" onTap={onTap}>
    <span class="shrink-0">{tr(label)}</span>
    <span class="min-w-0 flex-1 truncate text-end text-14 text-white/60">{value}</span>
    <AppImage source="assets/icons/nav_push.png" width={16} height={16} />
  </AppButton>
)
