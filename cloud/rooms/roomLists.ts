import { randomInt } from 'node:crypto'
import { int, text } from '../../src/models/Model'
import { MineRoomModel, PartyModel, PartyTagIconModel } from '../../src/models/party'
import { RoomPlayMode, RoomRole } from '../../src/models/room'
import { gameById } from '../games/games'
import { isBlockBetween, isHiddenFrom } from '../people/followAndBlock'
import { type Api, answer } from '../server/http'
import type { World } from '../World'
import { liveRoom } from './liveRoom'
import { refusalFor } from './moderation'
import { myInfoIn, type RoomRecord, roleIn } from './records'

/** The lists of rooms: all that are open, one's own, and those one follows. */
export function serveLists(api: Api, world: World) {
  api.get('/v1/room/list', { type: int }, (me, { type }) => {
    const asked = world.rooms.values({
      fits: (room) => (type !== PLAYING || room.playMode === RoomPlayMode.game) && !isHiddenFrom(world, room, me.id),
    })
    const open = asked.map((room) => partyOf(world, room))
    return answer({
      room_list: open.filter(({ memberCnt }) => memberCnt > 0).sort((one, other) => other.memberCnt - one.memberCnt),
    })
  })

  api.get('/v1/room/random/choice', { scene: int }, (me) => {
    const open = openRoomsFor(world, me.id)
    return answer({ room_id: open[randomInt(open.length || 1)]?.id ?? 0 })
  })

  /** A room in the lists on one's own page. */
  const mineOf = (me: number, room: Readonly<RoomRecord>) =>
    MineRoomModel.whole({
      roomId: room.id,
      publicId: String(room.id),
      ownerId: room.ownerId,
      title: room.title,
      cover: room.cover,
      isActive: liveRoom(world, room.id).inside.size > 0,
      myInfo: myInfoIn(world, room, me),
    })

  api.get('/v1/room/manage/list', asked, (me, page) => {
    const mine = world.rooms.values({
      fits: (room) => roleIn(world, room, me.id) !== RoomRole.member && !isHiddenFrom(world, room, me.id),
    })
    const { rooms, lastId } = pageOf(mine, page)
    return answer({ room_list: rooms.map((room) => mineOf(me.id, room)), last_id: lastId })
  })

  // Two pages of the app read this, each with its own keys.
  api.get('/v1/room/follow/list', asked, (me, page) => {
    const followed = world.roomFollowers.keys({ under: [me.id] }).flatMap(([, id]) => world.rooms.get(id) ?? [])
    const seen = followed.filter((room) => !isHiddenFrom(world, room, me.id))
    const { rooms, lastId } = pageOf(seen, page)
    const all = rooms.map((room) => ({ ...partyOf(world, room).toJson(), ...mineOf(me.id, room).toJson() }))
    return answer({ room_list: all, last_id: lastId })
  })
}

const asked = { size: int, last_id: text }

/** The page that follows the room `lastId`. */
function pageOf(rooms: readonly Readonly<RoomRecord>[], { size, lastId }: { size: number; lastId: string }) {
  const rest = rooms.filter(({ id }) => id > Number(lastId))
  const page = rest.slice(0, size || PAGE)
  return { rooms: page, lastId: page.length < rest.length ? String(page.at(-1)!.id) : '' }
}

const PAGE = 30
const SHOWN_FACES = 6
/** The type of list that holds rooms with a game. */
const PLAYING = 1

/** A room as lists show it. */
function partyOf(world: World, { id, ownerId, title, cover, roomMode, gameId }: Readonly<RoomRecord>): PartyModel {
  const inside = [...liveRoom(world, id).inside]
  const game = gameById(gameId)
  return PartyModel.whole({
    roomId: id,
    ownerId,
    roomMode,
    publicId: String(id),
    title,
    cover,
    gameId,
    icon: game && PartyTagIconModel.whole({ topLeft: [`cloud:/pictures/tile/${game.icon}.webp`] }),
    memberCnt: inside.length,
    memberAvatars: inside.slice(0, SHOWN_FACES).flatMap((who) => world.people.get(who)?.avatar ?? []),
  })
}

/** Where the cloud may lead somebody of its own accord: people are inside, nobody has banned them, and they meet no block. */
export const openRoomsFor = (world: World, userId: number) =>
  world.rooms.values({
    fits: (room) =>
      liveRoom(world, room.id).inside.size > 0 && !refusalFor(world, room, userId) && !hasBlockIn(world, room, userId),
  })

/** Whether somebody would meet a person there whom they have blocked, or who has blocked them. */
export const hasBlockIn = (world: World, { id, ownerId }: Readonly<RoomRecord>, userId: number) =>
  [ownerId, ...liveRoom(world, id).inside].some((other) => isBlockBetween(world, userId, other))
