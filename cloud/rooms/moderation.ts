/*
 * Answers the requests with which a room is moderated, and decides who is kept from entering. Each
 * request first passes `roomOver`, which throws unless the sender's role is higher than the other
 * person's, so nothing is stored before that. Bans are then written to the world's tables, where
 * `refusalFor` finds them, and `sendAway` announces the removal and carries it out. Changes of
 * role go through `changeRole`, which keeps the stored role, the seats and what people inside see
 * in step.
 */
import { flag, int } from '../../src/models/Model'
import { isCompereOrAbove, RoomRole } from '../../src/models/room'
import { AboutUser, KickedUser, KickKind, type RoomCmd } from '../../src/models/roomKinds'
import { isHiddenFrom } from '../people/followAndBlock'
import { type Api, answer, refuse } from '../server/http'
import type { World } from '../World'
import { liveRoom, putOut, tell, tellSeats, userIn } from './liveRoom'
import type { Room } from './Room'
import { type RoomRecord, roleIn } from './records'
import { roomManagedBy, takeOffSeat } from './seats'

/** Moderation of rooms: putting people out, banning them, and giving them roles. */
export function serveModeration(api: Api, world: World) {
  const about = { room_id: int, user_id: int }

  api.post('/v1/room/audience/kick_out', { ...about, minutes: int }, (me, { roomId, userId, minutes }) => {
    const room = roomOver(world, roomId, me.id, userId)
    // Written this way round, the check also turns away NaN, which `minutes <= 0` would let
    // through.
    if (!(minutes > 0)) return refuse('请选择时间')
    // Stores the end of the ban, not its length: 30 minutes become now + 1,800,000 ms. It is
    // written before they are sent away, so they can't slip back in between.
    world.roomBans.put([roomId, userId], Date.now() + minutes * MINUTE_MS)
    sendAway(world, room, me.id, userId, { type: KickKind.forTime, minutes })
    return answer()
  })

  api.post('/v1/room/audience/black', about, (me, { roomId, userId }) => {
    const room = roomOver(world, roomId, me.id, userId)
    world.roomBlacklist.put([roomId, userId], Date.now())
    sendAway(world, room, me.id, userId, { type: KickKind.forGood })
    return answer()
  })

  api.delete('/v1/room/audience/black', about, (me, { roomId, userId }) => {
    roomOver(world, roomId, me.id, userId)
    // Lifts only the ban for good. One for a time is kept in `roomBans` and runs on.
    world.roomBlacklist.remove([roomId, userId])
    return answer()
  })

  function changeRole(roomId: number, userId: number, role: number, cmd: RoomCmd) {
    const room = liveRoom(world, roomId)
    // The role is stored first, because the messages below read it again through `userIn`. Members
    // have no record, as `roleIn` takes a missing one for a member. There is one role for each
    // person in a room, so a new one replaces the old.
    if (role === RoomRole.member) world.roomRoles.remove([roomId, userId])
    else world.roomRoles.put([roomId, userId], role)
    // The first seat is for the owner and comperes.
    if (room.seats[0] === userId && !isCompereOrAbove(role)) takeOffSeat(world, room, userId)
    else if (room.isSeated(userId)) tellSeats(world, room)
    tell(world, room, cmd, AboutUser.whole({ user: userIn(world, room, userId) }))
    return answer()
  }

  api.post('/v1/room/emcee/grant', { ...about, is_emcee: flag }, (me, { roomId, userId, isEmcee }) => {
    roomOver(world, roomId, me.id, userId)
    return isEmcee
      ? changeRole(roomId, userId, RoomRole.compere, 'grant_room_emcee')
      : changeRole(roomId, userId, RoomRole.member, 'revoke_room_emcee')
  })

  api.post('/v1/room/admin/grant', { ...about, is_admin: flag }, (me, { roomId, userId, isAdmin }) => {
    roomOver(world, roomId, me.id, userId)
    // `roomOver` also lets an admin through when the other is a member, so the owner is checked
    // for separately.
    if (world.rooms.get(roomId)!.ownerId !== me.id) return refuse('只有房主可以设置管理员')
    return isAdmin
      ? changeRole(roomId, userId, RoomRole.admin, 'grant_room_admin')
      : changeRole(roomId, userId, RoomRole.member, 'revoke_room_admin')
  })
}

const BANNED = 4109
const MINUTE_MS = 60_000

/** Why somebody may not enter a room, and for how long; null: they may. */
export function refusalFor(world: World, room: Readonly<RoomRecord>, userId: number) {
  // The refusal is returned, not thrown, so the caller has to pass it on. The ban for good is
  // looked up before the one for a time: whoever has both is told of no end.
  const { id } = room
  if (isHiddenFrom(world, room, userId)) return refuse('房主暂时不想让你进来')
  if (world.roomBlacklist.has([id, userId])) return refuse('你已被踢出房间')
  // Without a ban the end counts as 0, which makes `left` negative, just like a ban that is over.
  // Old records therefore need no clearing.
  const left = (world.roomBans.get([id, userId]) ?? 0) - Date.now()
  // Rounded up, so that the wait is at least a second: 59,990 ms give 60, and 1 ms gives 1.
  return left > 0 ? refuse('你已被踢出房间', BANNED, { data: { user_ttl: Math.ceil(left / 1000) } }) : null
}

/** Gives the room to whoever may moderate `userId` there. Refuses it for people of the same or a higher role. */
function roomOver(world: World, roomId: number, me: number, userId: number): Room {
  const room = roomManagedBy(world, roomId, me)
  const record = world.rooms.get(roomId)!
  if (!world.people.has(userId)) throw refuse('用户不存在')
  // Equal roles are refused too, so admins can't moderate each other, and nobody can moderate
  // themselves. Only roles are compared here: sitting on the first seat adds nothing.
  if (roleIn(world, record, me) <= roleIn(world, record, userId)) throw refuse('你不能管理对方')
  return room
}

/** Puts somebody out of a room, and tells them who did it and why. */
export function sendAway(world: World, room: Room, operator: number, userId: number, why: Partial<KickedUser>) {
  const [user, by] = [userIn(world, room, userId), userIn(world, room, operator)]
  // Goes to everybody inside, and has to come before `putOut`, after which the person no longer
  // hears the room. No ban is stored here: callers do that first.
  tell(world, room, 'user_kicked', KickedUser.of({ roomId: room.id, user, operator: by, ...why }))
  putOut(world, room, userId)
}
