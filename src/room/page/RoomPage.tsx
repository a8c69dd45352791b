/*
 * Turns the id in a page's parameters into a room and shows how far entering it has come. The
 * controller hands the page to the RoomManager, moves the gift panel onto it, and gives both back
 * when it is closed. The view then follows the room: a notice without a valid id, a waiting view
 * until isInside is true, and after that the chat or the game body. An operation named in the
 * parameters waits for the same isInside.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { whenTrue } from '../../core/whenTrue'
import { GiftLayersSlot } from '../../gift/GiftLayersSlot'
import { BackButton } from '../../ui/AppNavBar'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { StatusView } from '../../ui/StatusView'
import { runEntryOperation } from '../entryOperations'
import { RoomGiftBannerLayer } from '../gifts/RoomGiftBanner'
import { RoomController } from '../RoomController'
import type { RoomPreview } from '../RoomManager'
import { ChatModeRoomBody } from './ChatModeRoomBody'
import { GameModeRoomBody } from './GameModeRoomBody'
import { prepareFloatWindow } from './RoomFloatWindow'
import { EnteringTopBar } from './RoomTopBar'

/**
 * Pause in milliseconds between being inside and running the operation of a link.
 */
const SETTLED_MS = 800

/** The page itself enters the room, so a link needs nothing but the id. */
class RoomPageController extends Controller {
  readonly room: RoomController | null

  /**
   * The order counts: the room has to be set before the gift panel can move to this page and
   * before runOperation reads it.
   */
  constructor(readonly page: Layer<RoomPreview | undefined>) {
    super()
    prepareFloatWindow()
    const manager = find('RoomManager')
    const { id = '', scene = null } = page.parameters
    // Accepts 1 to 15 digits without a leading zero, so '42' gives 42, while '0', '042' and 'abc'
    // give null. Fifteen digits still fit exactly into a JavaScript number.
    const roomId = /^[1-9]\d{0,14}$/.test(id) ? Number(id) : null
    // The manager gets a function instead of a finished controller, so the new RoomController is
    // made only if the manager calls it.
    this.room = roomId ? manager.onPageOpened(page, roomId, scene, () => new RoomController(roomId, scene)) : null
    this.own(() => manager.onPageClosed(page))
    this.room?.gifts.panelHost.moveTo(page)
    this.own(() => this.room?.gifts.panelHost.moveTo(null))
    this.runOperation(page.parameters)
    // Passed without its object, which works because runOperation is an arrow function bound to
    // this controller.
    page.onAskedAgain = this.runOperation
  }

  private runOperation = (parameters: Layer['parameters']) => {
    const { room } = this
    if (!room || !parameters.operation) return
    // Owned by the controller, so that a wait for a room never entered does not outlive the page.
    this.own(whenTrue(room.isInside, () => this.later(SETTLED_MS, () => runEntryOperation(room, parameters))))
  }
}

export default screen(
  (page: Layer<RoomPreview | undefined>) => new RoomPageController(page),
  ({ room, page }) => <RoomPage room={room} preview={page.arguments} />,
)

/**
 * With a playedGame of null the seats and the chat are drawn, with any other value the game.
 */
const RoomPage = ({ room, preview }: { room: RoomController | null; preview?: RoomPreview }) => (
  <div class="relative h-full">
    <AppImage class="absolute inset-0 size-full" source="assets/images/room/room_bg_normal.png" />
    {!room ? (
      <StatusView kind="empty" text={tr('房间不存在')} action={<BackButton />} />
    ) : room.isInside.value ? (
      <>
        {room.state.playedGame.value === null ? <ChatModeRoomBody room={room} /> : <GameModeRoomBody room={room} />}
        <GiftLayersSlot host={room.gifts.panelHost} />
        <RoomGiftBannerLayer effects={room.gifts.effects} />
      </>
    ) : (
      <Entering preview={preview} />
    )}
  </div>
)

const Entering = ({ preview }: { preview?: RoomPreview }) => (
  <div class="relative flex h-full flex-col pt-safe">
    <EnteringTopBar preview={preview} />
    {/* Mostly one is inside before this is seen. */}
    <div class="flex flex-1 animate-[appearing_200ms_400ms_both] flex-col items-center justify-center gap-16 text-16">
      <Spinner />
      {tr('正在进入房间...')}
    </div>
  </div>
)
