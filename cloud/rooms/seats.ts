import { flag, int } from '../../src/models/Model'
import { isCompereOrAbove, MicMode, SEAT_COUNT } from '../../src/models/room'
import { AboutUser, ApplicationAnswer, SeatInvitation, SeatMute } from '../../src/models/roomKinds'
import { addExperience } from '../people/addExperience'
import { later } from '../residents/later'
import { isResident } from '../residents/residents'
import { type Api, answer, refuse } from '../server/http'
import { limitEach } from '../server/limitEach'
import type { World } from '../World'
import {
  liveRoom,
  mayManageRoom,
  roomWith,
  standUpElsewhere,
  tell,
  tellApplicants,
  tellSeats,
  userIn,
} from './liveRoom'
import type { Room } from './Room'
import { roleIn } from './records'

/** The seats of a room: taking one, asking for one, inviting people, and muting oneself. */
export function serveSeats(api: Api, world: World) {
  // Who only mutes themselves or stands up is never refused.
  const checkPace = limitEach(40, 10_000)

  /** `mic_order` counts from 1; 0 is any. Where seats have to be asked for, this asks for it. */
  api.post('/v1/room/mic/up', { room_id: int, mic_order: int }, (me, { roomId, micOrder }) => {
    const room = roomWith(world, roomId, me.id)
    // Whoever has heard no answer asks again.
    const own = room.seatOf(me.id) + 1
    if (own > 0 && (micOrder === 0 || micOrder === own)) return answer({ mic_order: own })
    checkPace(me.id)
    const maySitFirst = isCompereOrAbove(roleIn(world, world.rooms.get(roomId)!, me.id))
    const at = micOrder > 0 ? micOrder - 1 : room.freeSeat(maySitFirst)
    if (at >= SEAT_COUNT || (at === 0 && !maySitFirst)) return refuse('这是主持人的位置')
    const isAsked = world.rooms.get(roomId)!.micMode === MicMode.request && !mayManageRoom(world, room, me.id)
    const isFree = at === 0 || room.isSeated(me.id) || !isAsked
    if (isFree) {
      seat(world, room, me.id, at)
      return answer({ mic_order: at + 1 })
    }
    room.applicants.set(me.id, at)
    tellApplicants(world, room)
    if (isResident(world, world.rooms.get(roomId)!.ownerId)) {
      later(world, OWNER_THINKS_MS, 'answerForSeat', { roomId, userId: me.id })
    }
    return answer({ mic_order: at + 1 })
  })

  // The app also calls this while it leaves: the person may be outside already.
  api.post('/v1/room/mic/down', { room_id: int }, (me, { roomId }) => {
    const room = world.rooms.has(roomId) ? liveRoom(world, roomId) : null
    if (room?.stand(me.id)) tellSeats(world, room)
    return answer()
  })

  api.post('/v1/room/mic/muted', { room_id: int, muted: flag }, (me, { roomId, muted }) => {
    const room = roomWith(world, roomId, me.id)
    if (!room.isSeated(me.id)) return refuse('你不在麦上')
    if (muted === room.muted.has(me.id)) return answer()
    if (!muted) checkPace(me.id)
    if (muted) room.muted.add(me.id)
    else room.muted.delete(me.id)
    tell(world, room, 'room_mic_mute', SeatMute.whole({ roomId, userId: me.id, muted }))
    return answer()
  })

  // Apps count the time on a seat themselves. No more counts than the person really sat. They may have left by now.
  api.post('/v1/room/duration', { room_id: int, mic_duration: int }, (me, { roomId, micDuration }) => {
    const seconds = world.rooms.has(roomId) ? liveRoom(world, roomId).countSeconds(me.id, micDuration) : 0
    if (seconds > 0) {
      const before = world.micSeconds.get(me.id) ?? 0
      world.micSeconds.put(me.id, before + seconds)
      // One point for each full minute, however often the app reports.
      addExperience(world, me.id, Math.floor((before + seconds) / 60) - Math.floor(before / 60))
    }
    return answer()
  })

  serveApplications(api, world)
  serveInvitations(api, world)
}

declare module '../residents/later' {
  interface Deeds {
    /** A resident who owns the room answers somebody who asked for a seat. */
    answerForSeat: { roomId: number; userId: number }
  }
}

const OWNER_THINKS_MS = 5000

/** Gives the room to whoever may moderate it. Refuses everybody else. */
export function roomManagedBy(world: World, roomId: number, userId: number): Room {
  const room = roomWith(world, roomId, userId)
  if (!mayManageRoom(world, room, userId)) throw refuse('你不能管理这个房间')
  return room
}

function seat(world: World, room: Room, userId: number, at: number) {
  if (at < 0) throw refuse('麦位已满')
  if (room.seats[at] !== null) throw refuse('麦位已有人')
  const hasApplied = room.applicants.has(userId)
  standUpElsewhere(world, room, userId)
  room.sit(userId, at)
  tellSeats(world, room)
  if (hasApplied) tellApplicants(world, room)
}

function serveApplications(api: Api, world: World) {
  api.get('/v1/room/mic/apply/list', { room_id: int }, (me, { roomId }) => {
    const room = roomManagedBy(world, roomId, me.id)
    return answer({ apply_list: [...room.applicants.keys()].map((id) => ({ user: userIn(world, room, id) })) })
  })

  api.post('/v1/room/mic/apply/cancel', { room_id: int }, (me, { roomId }) => {
    const room = roomWith(world, roomId, me.id)
    if (room.applicants.delete(me.id)) tellApplicants(world, room)
    return answer()
  })

  const answered = { room_id: int, apply_user_id: int, agree: flag }
  api.post('/v1/room/mic/apply/agree', answered, (me, { roomId, applyUserId, agree }) => {
    const room = roomManagedBy(world, roomId, me.id)
    answerApplicant(world, room, applyUserId, me.id, agree)
    return answer()
  })
}

/** Lets an applicant sit down, or turns them away. */
export function answerApplicant(world: World, room: Room, applicant: number, admin: number, agree: boolean) {
  if (!room.applicants.has(applicant)) throw refuse('申请已取消')
  if (agree) seat(world, room, applicant, room.seatFor(applicant))
  else {
    room.applicants.delete(applicant)
    tellApplicants(world, room)
  }
  const [applyUser, adminUser] = [userIn(world, room, applicant), userIn(world, room, admin)]
  tell(world, room, 'handle_mic_apply', ApplicationAnswer.whole({ applyUser, adminUser, agree }))
}

export function answerForSeat(world: World, { roomId, userId }: { roomId: number; userId: number }) {
  const room = liveRoom(world, roomId)
  const { ownerId } = world.rooms.get(roomId)!
  if (room.applicants.has(userId)) answerApplicant(world, room, userId, ownerId, room.freeSeat(false) > 0)
}

function serveInvitations(api: Api, world: World) {
  const about = { room_id: int, user_id: int }

  api.post('/v1/room/mic/invite', about, (me, { roomId, userId }) => {
    const room = roomManagedBy(world, roomId, me.id)
    if (!room.inside.has(userId)) return refuse('当前用户已离开房间')
    if (room.isSeated(userId)) return refuse('对方已在麦上')
    room.invited.add(userId)
    const [invitedUser, adminUser] = [userIn(world, room, userId), userIn(world, room, me.id)]
    tell(world, room, 'invite_mic', SeatInvitation.whole({ invitedUser, adminUser }), [userId])
    return answer()
  })

  api.post('/v1/room/mic/invite/agree', { room_id: int }, (me, { roomId }) => {
    const room = roomWith(world, roomId, me.id)
    if (!room.invited.has(me.id)) return refuse('邀请已失效')
    seat(world, room, me.id, room.freeSeat(false))
    return answer()
  })

  api.post('/v1/room/mic/kickout', about, (me, { roomId, userId }) => {
    const room = roomManagedBy(world, roomId, me.id)
    return takeOffSeat(world, room, userId) ? answer() : refuse('对方不在麦上')
  })
}

/** Takes somebody off their seat, and tells them. Gives whether they sat. */
export function takeOffSeat(world: World, room: Room, userId: number): boolean {
  if (!room.stand(userId)) return false
  // Before the seats change: only so the app can tell the person that they were taken off.
  tell(world, room, 'kickout_mic', AboutUser.whole({ user: userIn(world, room, userId) }))
  tellSeats(world, room)
  return true
}
