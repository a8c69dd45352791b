/*
 * Answers requests that change a room, wipe its charm, or list its admins, comperes and banned
 * people. Those that touch a particular room's people or settings first get the live room through
 * a check of the asker: by role alone in `roomOfCompere`, or by the stricter `roomManagedBy`.
 * Changes go into the stored record first and are then told to the room, so that what people see
 * follows what is kept. Lists read tables whose keys start with the room's id, and turn the person
 * ids in them into users with `userIn`.
 */
import { flag, int, long, maybe, text } from '../../src/models/Model'
import {
  isCompereOrAbove,
  MicMode,
  RoomEntranceConf,
  RoomPlayMode,
  RoomRole,
  type RoomUser,
} from '../../src/models/room'
import { RoomChange } from '../../src/models/roomKinds'
import { longestTitleAfter } from '../../src/models/roomTitle'
import { textDisplayLength } from '../../src/models/textDisplayLength'
import { gameById } from '../games/games'
import { dropTable } from '../games/gameTables'
import { isOfficial } from '../people/isOfficial'
import { type Api, answer, isName, refuse } from '../server/http'
import { pageAfter } from '../server/pageAfter'
import type { World } from '../World'
import { roomWith, tell, tellApplicants, tellSeats, userIn } from './liveRoom'
import { roleIn } from './records'
import { roomManagedBy } from './seats'

/** The settings of a room, and the lists of its admins, comperes and banned people. */
export function serveSettings(api: Api, world: World) {
  /** Gives the room to its owner, admins and comperes, wherever they sit. Refuses everybody else. */
  function roomOfCompere(roomId: number, me: number) {
    const room = roomWith(world, roomId, me)
    // `roomWith` has to come first: it turns away who is not in the room, and the `!` here takes
    // the record for granted.
    if (!isCompereOrAbove(roleIn(world, world.rooms.get(roomId)!, me))) throw refuse('你不能管理这个房间')
    return room
  }

  const update = { room_id: int, title: maybe(text), mic_mode: maybe(int), text_mute: maybe(flag) }
  api.put('/v1/room/update', update, (me, { roomId, textMute, ...managed }) => {
    // Comperes may close the room chat from any seat. All else is for who manages the room.
    const isManaged = Object.values(managed).some((value) => value !== null)
    // One managed field raises the demand for the whole request. With only `text_mute` set, a
    // compere on any seat passes; with `text_mute` and `title` together, `roomManagedBy` decides
    // about both.
    const room = isManaged ? roomManagedBy(world, roomId, me.id) : roomOfCompere(roomId, me.id)
    const { title, micMode } = managed
    // Takes the same change twice, since the record uses the names of the code and the message
    // those of the wire. Only the changed fields travel, next to the room's id.
    const change = (record: object, info: object) => {
      world.rooms.change(roomId, record)
      tell(world, room, 'room_change', RoomChange.whole({ roomInfo: { room_id: roomId, ...info } }))
    }
    if (title !== null) {
      // The limit depends on the title the room has now, so it must be read before `change`
      // replaces that title.
      const longest = longestTitleAfter(world.rooms.get(roomId)!.title)
      if (!isName(title, 2 * longest) || textDisplayLength(title) > longest) return refuse(WRONG_TITLE)
      if (isOfficial(title)) return refuse('不能以官方的名义起名')
      change({ title: title.trim() }, { title: title.trim() })
    }
    if (micMode !== null) {
      if (micMode !== MicMode.free && micMode !== MicMode.request) return refuse('请求格式错误')
      change({ micMode }, { mic_mode: micMode })
      // With free seats nobody has to ask, so waiting requests lose their meaning. A switch to
      // asking keeps the list as it is; both ways the room is told afterwards.
      if (micMode === MicMode.free) room.applicants.clear()
      tellApplicants(world, room)
    }
    if (textMute !== null) change({ isTextMuted: textMute }, { text_mute: textMute })
    return answer()
  })

  // There are no statistics of rooms yet.
  api.get('/v1/room/entrance/conf', { room_id: int }, () => answer(RoomEntranceConf.whole({ showRoomData: false })))

  // A room that goes back to talking has no game any more, so that the same one can be chosen again.
  const mode = { room_id: int, play_mode: int, game_id: long }
  api.post('/v1/room_mode/update', mode, (me, { roomId, playMode, gameId: asked }) => {
    const room = roomManagedBy(world, roomId, me.id)
    const isGame = playMode === RoomPlayMode.game
    if (!isGame && playMode !== RoomPlayMode.normal) return refuse('请求格式错误')
    if (isGame && !gameById(asked)) return refuse('游戏不存在')
    // For talking, whatever game the request names is ignored and 0n is stored.
    const gameId = isGame ? asked : 0n
    // Must run before the record changes: afterwards both sides would be the same game, and the
    // old table would stay. Choosing the game that is already on keeps its table.
    if (gameById(world.rooms.get(roomId)!.gameId) !== gameById(gameId)) dropTable(room)
    world.rooms.change(roomId, { playMode, gameId })
    const roomInfo = { room_id: roomId, play_mode: playMode, game_id: gameId }
    tell(world, room, 'room_change', RoomChange.whole({ roomInfo }))
    return answer()
  })

  api.delete('/v1/room/seats/charm_value', { room_id: int }, (me, { roomId }) => {
    const room = roomOfCompere(roomId, me.id)
    // Charm is kept by room and person, so this leaves alone what people gathered in other rooms.
    for (const key of world.charms.keys({ under: [roomId] })) world.charms.remove(key)
    tellSeats(world, room)
    return answer()
  })

  const asked = { room_id: int, size: int, last_id: text }
  api.get('/v1/room/audience/blacklist', asked, (me, { roomId, size, lastId }) => {
    const room = roomManagedBy(world, roomId, me.id)
    // A `size` of 0 means the default of PAGE.
    const page = pageAfter(lastId, world.roomBlacklist, { under: [roomId], size: size || PAGE })
    return answer({ members: page.keys.map(([, id]) => userIn(world, room, id)), last_id: page.lastId })
  })

  function withRole(roomId: number, me: number, role: number): RoomUser[] {
    const room = roomManagedBy(world, roomId, me)
    // Matches the role exactly: an admin is not among the comperes, though they rank above them.
    const all = world.roomRoles.entries({ under: [roomId], fits: (one) => one === role })
    return all.map(([[, id]]) => userIn(world, room, id))
  }
  api.get('/v1/room/admin/list', asked, (me, { roomId }) =>
    answer({ managers: withRole(roomId, me.id, RoomRole.admin) }),
  )
  api.get('/v1/room/emcee/list', asked, (me, { roomId }) =>
    answer({ emcees: withRole(roomId, me.id, RoomRole.compere) }),
  )
}

const PAGE = 10

export const WRONG_TITLE = '标题要有字，最多 10 个汉字或 20 个字母'
