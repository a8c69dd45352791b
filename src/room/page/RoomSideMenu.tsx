/*
 * Shows the drawer from which a person minimizes the room, leaves it, or moves to a recommended
 * one. Its controller starts loading the other rooms as soon as it is made, but the list is
 * mounted only after the drawer has had time to slide in. The buttons and rows call the
 * controller, which passes the real work to the RoomManager.
 */
import { reactive } from '../../core/reactive'
import { atHand, screen } from '../../core/Slot'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { PartyModel } from '../../models/party'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { openDrawer } from '../../ui/layers/open'
import { PagedListController } from '../../ui/list/PagedListController'
import { PagedListView } from '../../ui/list/PagedListView'
import { AvatarStack } from '../../ui/people/AvatarStack'
import { PartyLiveTag } from '../../ui/people/PartyLiveTag'
import { AppImage } from '../../ui/picture/AppImage'
import type { RoomController } from '../RoomController'
import { RoomSheetController } from '../RoomSheetController'
import { fetchPartyRooms } from '../roomApi'

/**
 * How long the list is held back after the menu is made, in milliseconds.
 */
const SLIDE_MS = 300

class SideMenu extends RoomSheetController {
  /**
   * One request brings the whole list: next is null, so no further page is asked for. The room one
   * is in is filtered out, since entering it from here would lead nowhere new. The last function
   * gives each row its roomId as key.
   */
  readonly rooms = this.own(
    new PagedListController<PartyModel>(
      async () =>
        (await fetchPartyRooms()).map((rooms) => ({
          items: rooms.filter(({ roomId }) => roomId !== this.room.id),
          next: null,
        })),
      ({ roomId }) => roomId,
    ).keepUpToDate(),
  )

  /** The list is drawn only then: a slow phone would stutter. The rooms load meanwhile. */
  readonly hasSlidIn = reactive(false)

  constructor(drawer: SideMenu['sheet']) {
    super(drawer)
    // Not awaited: the request and the slide run side by side. If the answer comes within 300 ms,
    // the rows are there at the first draw of the list.
    void this.rooms.loadMore()
    // Goes through the controller's own timer, so that it is tied to the life of the menu.
    this.later(SLIDE_MS, () => void (this.hasSlidIn.value = true))
  }

  /**
   * The drawer closes before the room is minimized, so that it does not stay open over the page
   * that appears.
   */
  collapseRoom = () => {
    this.sheet.close()
    find('RoomManager').minimizeToFloatWindow()
    trackEvent('voice_chat_room_collapse_click')
  }

  /**
   * Unlike the other two actions this one does not close the drawer itself; it leaves that to what
   * follows from leaving the room.
   */
  exitRoom = () => find('RoomManager').leaveRoom('点击退出房间')

  /**
   * Closes the menu of the old room first, then enters the new one. The second argument names the
   * list as the source of the entry, and the tracked event carries the id of the chosen room.
   */
  enterListedRoom = ({ roomId }: PartyModel) => {
    this.sheet.close()
    find('RoomManager').enterRoom(roomId, '派对房列表')
    trackEvent('voice_chat_room_recommendation', { room_id: roomId })
  }
}

const sideMenu = atHand(
  screen(
    (drawer: SideMenu['sheet']) => new SideMenu(drawer),
    (menu) => <RoomSideMenu menu={menu} />,
  ),
)

/** Minimizes the room, leaves it, or enters another one. */
export const showRoomSideMenu = (room: RoomController) =>
  openDrawer('room_side_menu', sideMenu, { room }, { barrierOpacity: 0 })

/**
 * The heading and both buttons are there from the first frame. Only the list waits for hasSlidIn,
 * within a box that already takes the remaining height, so nothing shifts when it appears.
 */
const RoomSideMenu = ({ menu }: { menu: SideMenu }) => (
  <aside class="flex h-full w-176 flex-col bg-black/60 pt-safe blur-behind-20">
    <div class="flex justify-between px-20 pt-16">
      <ImageButton
        class="size-56"
        imageSize={56}
        source="assets/images/room/side_menu_min.png"
        label={tr('收起房间')}
        onTap={menu.collapseRoom}
      />
      <ImageButton
        class="size-56"
        imageSize={56}
        source="assets/images/room/side_menu_close.png"
        label={tr('退出房间')}
        onTap={menu.exitRoom}
      />
    </div>
    <h2 class="px-20 pt-24 pb-12 text-12 text-white/60">{tr('为你推荐')}</h2>
    <div class="min-h-0 flex-1">
      {menu.hasSlidIn.value && (
        <PagedListView
          class="appearing px-20 pb-safe"
          list={menu.rooms}
          row={(room) => <ListedRoom room={room} onTap={() => menu.enterListedRoom(room)} />}
          rowHeight={190}
          gap={16}
          canRefresh={false}
        />
      )}
    </div>
  </aside>
)

/**
 * The count is compared with 0 before it is drawn: a bare `memberCnt &&` would print the 0 of an
 * empty room.
 */
const ListedRoom = ({ room, onTap }: { room: PartyModel; onTap: () => unknown }) => (
  <AppButton class="w-136 flex-col gap-6" onTap={onTap}>
    <AppImage class="rounded-16" source={room.cover} width={136} height={136} />
    <span dir="auto" class="w-full truncate text-left text-14 font-medium">
      {room.title}
    </span>
    <span class="flex w-full items-center gap-4 text-12 text-white/60">
      <AvatarStack avatars={room.memberAvatars} size={14} overlap={4} maxShown={5} />
      <span class="flex-1" />
      {room.memberCnt > 0 && <span class="font-number">{room.memberCnt}</span>}
      <PartyLiveTag size={10} isYellow />
    </span>
  </AppButton>
)
