/*
 * Serves three lists with one controller: the type in the page's arguments picks an entry of
 * `LISTS`, which supplies the texts, the request that loads pages and the request that removes
 * somebody. A removal goes through a question to the server first, and only after success are the
 * loaded list and the room's members brought in line.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { find } from '../../core/services'
import { RoomRole, type RoomUser } from '../../models/room'
import { PagedListController } from '../../ui/list/PagedListController'
import { closeWithRoom } from '../closeWithRoom'
import { grantRoomAdmin, grantRoomEmcee, setAudienceBlacklisted } from '../roomApi'
import { fetchRoomAdmins, fetchRoomBlacklist, fetchRoomEmcees } from './adminApi'
import { askToRemove } from './askToRemove'

/** One of a room's lists of people: its blacklist, its admins or its comperes. */
export class ManageUsersListController extends Controller {
  private readonly type = this.page.arguments?.type ?? 'blackList'
  private readonly roomId = this.page.arguments?.roomId ?? 0
  /**
   * `LISTS` is declared below the class. That works because the field is read when a controller is
   * created, after the module has run to its end.
   */
  readonly texts = LISTS[this.type]
  readonly users = this.own(
    new PagedListController<RoomUser>(
      (after: string | null) => this.texts.fetch(this.roomId, after),
      ({ userId }) => userId,
    ).keepUpToDate(),
  )

  constructor(private page: ManageUsersLayer) {
    super()
    this.own(closeWithRoom(page))
  }

  removeUser = async ({ userId }: RoomUser) => {
    // A refusal or a failed request leaves the list as it is, and so does a page closed while the
    // answer was awaited.
    if (!(await askToRemove(this.texts, () => this.texts.remove(this.roomId, userId))) || this.isClosed) return
    this.users.removeWhere((other) => other.userId === userId)
    // Looked up after the wait, since the person may be in another room by now; its members are
    // touched only if the id still matches.
    const room = find('RoomManager').room.peek()
    const member = room?.id === this.roomId && room.state.members.peek().get(userId)
    // Somebody taken off the admins or comperes becomes a plain member at once. They are already
    // in the map, so `addMember` replaces their entry and leaves the online count alone. Leaving
    // the blacklist changes no role.
    if (member && this.type !== 'blackList') room.state.addMember(member.with({ role: RoomRole.member }))
  }
}

/** Each list's texts, where it is loaded from, and how somebody is removed from it. */
const LISTS = {
  blackList: {
    title: '黑名单',
    empty: '真不错，还没有坏人被关进来呢～',
    emptyKind: 'good',
    fetch: fetchRoomBlacklist,
    question: '再给彼此一次机会？',
    yes: '取消拉黑',
    no: '保持拉黑',
    // The order of arguments differs from the two grants below: the user comes first and the room
    // last. Both are numbers, so the compiler would not notice a swap.
    remove: (roomId: number, userId: number) => setAudienceBlacklisted(userId, false, roomId),
  },
  manageUsers: {
    title: '管理员',
    empty: '还没管理员呢，暂时没人当家～',
    emptyKind: 'empty',
    fetch: fetchRoomAdmins,
    question: '移除管理员',
    yes: '移除管理员',
    no: '取消',
    remove: (roomId: number, userId: number) => grantRoomAdmin(roomId, userId, false),
  },
  compereList: {
    title: '主持',
    empty: '还没主持呢～',
    emptyKind: 'empty',
    fetch: fetchRoomEmcees,
    question: '移除后，对方将失去主持操作权限',
    yes: '移除主持',
    no: '取消',
    remove: (roomId: number, userId: number) => grantRoomEmcee(roomId, userId, false),
  },
} as const
/**
 * Derived from the keys, so a new entry in `LISTS` becomes a valid type by itself.
 */
export type ManageUsersListType = keyof typeof LISTS
export type ManageUsersLayer = Layer<{ type: ManageUsersListType; roomId: number } | undefined>
