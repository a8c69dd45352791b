/*
 * Shows lists of rooms, one per tab, and enters the room that is tapped. `MineRooms` holds the
 * tabs and the lists, and the store's configuration decides whether a person gets one list or two.
 * The page draws from these computed values, so title, tab bar and pages change together when the
 * configuration arrives. Each list brings its own `tagOf`, which lets one row component serve
 * both.
 */
import { Controller } from '../../core/Controller'
import { computed } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { type AppText, tr } from '../../core/translations'
import type { MineRoomModel } from '../../models/party'
import { RoomRole } from '../../models/room'
import type { ApiResponse } from '../../net/ApiResponse'
import type { CursorPage } from '../../net/fetchCursorPage'
import { AppButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { PagedListController } from '../../ui/list/PagedListController'
import { PagedListView } from '../../ui/list/PagedListView'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { AppImage } from '../../ui/picture/AppImage'
import { TabController } from '../../ui/tabs/TabController'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { fetchFollowedRoomsPage, fetchManagedRoomsPage } from '../roomApi'

const ROLES: Readonly<Record<number, AppText>> = {
  [RoomRole.owner]: '房主',
  [RoomRole.admin]: '房管',
  [RoomRole.compere]: '主持',
  [RoomRole.anchor]: '主播',
}
/**
 * A role without an entry gives null, and the row then has no tag.
 */
const roleIn = ({ myInfo }: MineRoomModel) => ROLES[myInfo.role] ?? null
const isOwn = ({ ownerId }: MineRoomModel) => (ownerId === find('UserStore').userId ? '我的房间' : null)

type Fetch = (after: string | null) => Promise<ApiResponse<CursorPage<MineRoomModel>>>
/**
 * Rows are told apart by `roomId`, so it must be unique within a list.
 */
const listOf = (ask: Fetch) => new PagedListController<MineRoomModel>(ask, ({ roomId }) => roomId).keepUpToDate()

/** The rooms that the person follows, and for streamers those that they manage. */
class MineRooms extends Controller {
  readonly tabs = this.own(new TabController())
  /**
   * Created for everyone, even if `lists` leaves it out: the configuration may arrive later, and
   * the list is then ready to be shown.
   */
  private readonly managed = {
    label: '我管理的',
    rooms: this.own(listOf(fetchManagedRoomsPage)),
    tagOf: roleIn,
  } as const
  private readonly followed = {
    label: '我关注的',
    rooms: this.own(listOf(fetchFollowedRoomsPage)),
    tagOf: isOwn,
  } as const
  /**
   * Reads `.value`, not `peek`, so that it is computed again when the configuration changes. Until
   * there is one it is false, and the page starts with the followed rooms alone.
   */
  readonly isRoomHost = computed(() => find('UserStore').mineConfig.value?.showHostCenter ?? false)
  /**
   * The order here is the order of both the labels and the pages, which have to match by position.
   */
  readonly lists = computed(() => (this.isRoomHost.value ? [this.managed, this.followed] : [this.followed]))

  enter = (room: MineRoomModel) => find('RoomManager').enterRoom(room.roomId, '我的房间', {}, room)
}

/**
 * `MineRoomsPage` is a constant declared further down, so the drawing function may run only once
 * the module has been evaluated.
 */
export default screen(
  () => new MineRooms(),
  (mine) => <MineRoomsPage mine={mine} />,
)

/**
 * The number of lists is the key of the pages: going from one list to two builds them anew instead
 * of adapting the old ones to other positions.
 */
const MineRoomsPage = ({ mine: { tabs, lists, isRoomHost, enter } }: { mine: MineRooms }) => (
  <div class="flex h-full flex-col">
    <AppNavBar title={isRoomHost.value ? tr('我的房间') : tr('我关注的')} />
    {isRoomHost.value && <WaveTabBar tabs={tabs} labels={lists.value.map(({ label }) => tr(label))} align="fill" />}
    <TabPageView key={lists.value.length} tabs={tabs}>
      {lists.value.map(({ label, rooms, tagOf }) => (
        <PagedListView
          key={label}
          list={rooms}
          row={(room) => <Room room={room} tag={tagOf(room)} onTap={() => enter(room)} />}
          rowHeight={80}
          endText={tr('没有更多房间了')}
        />
      ))}
    </TabPageView>
  </div>
)

const Room = ({ room, tag, onTap }: { room: MineRoomModel; tag: AppText | null; onTap: () => unknown }) => (
  <AppButton class="h-80 w-full gap-12 px-20" onTap={onTap}>
    <AppImage class="shrink-0 rounded-14" source={room.cover} width={56} height={56} />
    <span class="flex min-w-0 flex-1 flex-col items-start gap-6">
      <span class="flex max-w-full items-center gap-6">
        {tag && <span class="shrink-0 rounded-6 bg-accent/15 px-6 py-2 text-10 text-accent">{tr(tag)}</span>}
        <span dir="auto" class="truncate text-16 font-medium">
          {room.title}
        </span>
      </span>
      <span class="font-number text-12 text-white/60">ID {room.publicId}</span>
    </span>
    {room.isActive && (
      <span class="flex shrink-0 items-center gap-4 text-12 text-[#ffd24a]">
        {tr('开播中')}
        <PartyLiveTag size={12} isYellow />
      </span>
    )}
  </AppButton>
)
