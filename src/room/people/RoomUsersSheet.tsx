/*
 * Lists the people in a room, page by page, with a short text on the role or seat of each. The
 * controller owns the paged list and watches the room's members: changes there are gathered and
 * lead to a renewal of the list. Each row gets the controller too, so that MemberRow can close
 * this sheet before it opens a card.
 */
import { onChange } from '../../core/onChange'
import { atHand, screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { currentVisibility } from '../../core/upToDate'
import { RoomRole, type RoomUser } from '../../models/room'
import { BottomSheetFrame } from '../../ui/layers/BottomSheetFrame'
import { openSheet } from '../../ui/layers/open'
import { PagedListController } from '../../ui/list/PagedListController'
import { PagedListView } from '../../ui/list/PagedListView'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { fetchRoomMembers } from '../roomApi'
import { MemberRow } from './MemberRow'

/** In a crowd somebody comes or goes all the time. */
const CROWD_MS = 2000

class RoomUsers extends RoomSheetController {
  /**
   * The first page is asked for with an empty cursor, as after is null then. An empty lastId in
   * the answer becomes null, which ends the list. The second function gives the user id as the key
   * of an entry.
   */
  readonly list = this.own(
    new PagedListController<RoomUser>(
      async (after) =>
        (await fetchRoomMembers(this.room.id, after ?? '')).map(({ members, lastId }) => ({
          items: members,
          next: lastId || null,
        })),
      ({ userId }) => userId,
    ).keepUpToDate(),
  )

  private readonly isSeen = currentVisibility()

  constructor(sheet: RoomUsers['sheet']) {
    super(sheet)
    // Changes within CROWD_MS are gathered, so a busy room does not cause a request for every
    // arrival. Nothing is requested while the list is out of sight.
    const renew = this.gathered(CROWD_MS, () => {
      if (this.isSeen.peek()) void this.list.renew()
    })
    this.own(onChange(this.room.state.members, renew))
  }

  /**
   * The role goes before the seat: an owner or admin who is seated is still shown by role, and
   * only others get the text for the seat.
   */
  roleText({ role, userId }: RoomUser): string {
    if (role === RoomRole.owner) return tr('房主')
    if (role === RoomRole.admin) return tr('管理员')
    return this.room.seats.seatOfUser(userId) ? tr('在麦上') : ''
  }
}

const roomUsers = atHand(
  screen(
    (sheet: RoomUsers['sheet']) => new RoomUsers(sheet),
    (users) => <RoomUsersSheet users={users} />,
  ),
)

/** Lists everybody in the room. */
export const showRoomUsersSheet = (room: RoomController) =>
  openSheet('/room_users_sheet', roomUsers, { room }, { barrierOpacity: 0 })

/**
 * The height is 540/812 of the container, about 66.5 %. The inner box needs min-h-0 so that the
 * list can shrink and scroll inside it.
 */
const RoomUsersSheet = ({ users }: { users: RoomUsers }) => (
  <BottomSheetFrame class="flex h-[calc(540/812*100cqh)] flex-col">
    <h2 class="py-16 text-center text-16 font-semibold">{tr('在线用户')}</h2>
    <div class="min-h-0 flex-1">
      <PagedListView
        list={users.list}
        row={(user) => (
          <MemberRow user={user} from={users}>
            <span class="text-12 text-white/60">{users.roleText(user)}</span>
          </MemberRow>
        )}
      />
    </div>
  </BottomSheetFrame>
)
