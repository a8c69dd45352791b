import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { effect } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { BackButton } from '../../ui/AppNavBar'
import { AppImage } from '../../ui/picture/AppImage'
import { Spinner } from '../../ui/Spinner'
import { StatusView } from '../../ui/StatusView'
import { runEntryOperation } from '../entryOperations'
import { RoomController } from '../RoomController'
import type { RoomCard } from '../RoomManager'
import { ChatModeRoomBody } from './ChatModeRoomBody'
import { GameModeRoomBody } from './GameModeRoomBody'
import { prepareFloatWindow } from './RoomFloatWindow'
import { RoomOverlays } from './RoomOverlays'
import { EnteringTopBar } from './RoomTopBar'

const SETTLED_MS = 800

/** Opened by a name and a number, as links do, it enters the room as well. */
class RoomPageController extends Controller {
  readonly room: RoomController | null

  constructor(readonly page: Layer<RoomCard | undefined>) {
    super()
    prepareFloatWindow()
    const manager = find('RoomManager')
    const { id = '', scene = null } = page.parameters
    const roomId = /^[1-9]\d{0,14}$/.test(id) ? Number(id) : null
    this.room = roomId ? manager.receive(page, roomId, scene, () => new RoomController(roomId, scene)) : null
    this.own(() => manager.pageClosed(page))
    this.room?.gifts.host.moveTo(page)
    this.own(() => this.room?.gifts.host.moveTo(null))
    this.runOperation(page.parameters)
    page.onAskedAgain = this.runOperation
  }

  private runOperation = (wishes: Layer['parameters']) => {
    const { room } = this
    if (!room || !wishes.operation) return
    this.own(effect(() => void (room.isInside.value && this.later(SETTLED_MS, () => runEntryOperation(room, wishes)))))
  }
}

export default screen(
  (page: Layer<RoomCard | undefined>) => new RoomPageController(page),
  ({ room, page }) => <RoomPage room={room} card={page.arguments} />,
)

const RoomPage = ({ room, card }: { room: RoomController | null; card?: RoomCard }) => (
  <div class="relative h-full">
    <AppImage class="absolute inset-0 size-full" source="assets/images/room/room_bg_normal.png" />
    {!room ? (
      <StatusView kind="empty" text={tr('房间不存在')} action={<BackButton />} />
    ) : room.isInside.value ? (
      <>
        {room.state.playedGame.value === null ? <ChatModeRoomBody room={room} /> : <GameModeRoomBody room={room} />}
        <RoomOverlays room={room} />
      </>
    ) : (
      <Entering card={card} />
    )}
  </div>
)

const Entering = ({ card }: { card?: RoomCard }) => (
  <div class="relative flex h-full flex-col pt-safe">
    <EnteringTopBar card={card} />
    {/* Mostly one is inside before this is seen. */}
    <div class="flex flex-1 animate-[appearing_200ms_400ms_both] flex-col items-center justify-center gap-16 text-16">
      <Spinner />
      {tr('正在进入房间...')}
    </div>
  </div>
)
