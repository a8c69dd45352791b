/*
 * Wraps the server's room endpoints in functions that turn typed arguments into the field names of
 * the server and name the model the answer is read as. They keep no state and show nothing to the
 * person: callers get the answer, failed or not, and decide on loading signs, messages and changes
 * to the room.
 */
import { list } from '../models/fieldTypes'
import { int, Model, text } from '../models/Model'
import { MineRoomModel, PartyModel } from '../models/party'
import { RoomData, RoomEntrance, RoomEntranceConf, RoomUser, seatedUsers } from '../models/room'
import { AppRequest } from '../net/AppRequest'
import { fetchCursorPage } from '../net/fetchCursorPage'

/** `total_cnt` counts all who are inside; `last_id` asks for the next page. */
class MemberPage extends Model('MemberPage', { members: list(RoomUser), last_id: text, total_cnt: int }) {}

export const fetchRoomToken = (roomId: number) =>
  AppRequest.get('/api/v1/room/token', { queryParameters: { room_id: roomId }, as: RoomData })

/**
 * Read as the same RoomData as the answer to fetchRoomToken, so a change to that model affects
 * both.
 */
export const fetchRoomDetail = (roomId: number) =>
  AppRequest.get('/api/v1/room/detail', { queryParameters: { room_id: roomId }, as: RoomData })

/**
 * Pages hold up to 40 people. An empty lastId spreads to no field at all, so the request for the
 * first page carries no last_id; later ones pass on the last_id of the page before.
 */
export const fetchRoomMembers = (roomId: number, lastId = '') =>
  AppRequest.get('/api/v1/room/members', {
    queryParameters: { room_id: roomId, size: 40, ...(lastId && { last_id: lastId }) },
    as: MemberPage,
  })

/**
 * Works for somebody outside the member list too: the user card calls it when the room's members
 * have no entry for the person.
 */
export const fetchRoomUserInfo = (userId: number, roomId: number) =>
  AppRequest.get('/api/v1/room/user/info', {
    queryParameters: { user_id: userId, room_id: roomId },
    dataKey: 'user',
    as: RoomUser,
  })

export const fetchMicSeats = (roomId: number) =>
  AppRequest.get('/api/v1/room/mic/list', { queryParameters: { room_id: roomId }, dataKey: 'seats', as: seatedUsers })

/** `seatNumber` counts from 1; 0 leaves the choice to the server. Where seats have to be asked for, this asks. */
export const postMicUp = (roomId: number, seatNumber: number) =>
  AppRequest.post('/api/v1/room/mic/up', { data: { room_id: roomId, mic_order: seatNumber } })

/**
 * Names no user, so it concerns whoever is signed in. To take somebody else off a seat there is
 * kickOffMic.
 */
export const postMicDown = (roomId: number) => AppRequest.post('/api/v1/room/mic/down', { data: { room_id: roomId } })

/**
 * Counts in seconds, unlike kickOutOfRoom, which takes minutes.
 */
export const postMicDuration = (roomId: number, seconds: number) =>
  AppRequest.post('/api/v1/room/duration', { data: { room_id: roomId, mic_duration: seconds } })

export const postMicMuted = (roomId: number, muted: boolean) =>
  AppRequest.post('/api/v1/room/mic/muted', { data: { room_id: roomId, muted } })

export const postMicApplyCancel = (roomId: number) =>
  AppRequest.post('/api/v1/room/mic/apply/cancel', { data: { room_id: roomId } })

/**
 * Sent by the one who invites, with the id of the invited person. The invited one replies through
 * agreeMicInvite, which needs the room alone.
 */
export const postMicInvite = (roomId: number, userId: number) =>
  AppRequest.post('/api/v1/room/mic/invite', { data: { room_id: roomId, user_id: userId }, countsOnce: '上麦邀请' })

export const agreeMicInvite = (roomId: number) =>
  AppRequest.post('/api/v1/room/mic/invite/agree', { data: { room_id: roomId } })

/**
 * The server wraps each applicant in an object of its own; fetchMicApplications takes that layer
 * off again.
 */
class SeatApplication extends Model('SeatApplication', { user: RoomUser }) {}

/**
 * The outer map works on the answer and the inner one on its list, so callers receive an answer
 * that holds plain RoomUser entries.
 */
export const fetchMicApplications = async (roomId: number) =>
  (
    await AppRequest.get('/api/v1/room/mic/apply/list', {
      queryParameters: { room_id: roomId },
      dataKey: 'apply_list',
      as: list(SeatApplication),
    })
  ).map((all) => all.map(({ user }) => user))

/**
 * Both replies use the same path: agree set to false turns the applicant down.
 */
export const answerMicApplication = (roomId: number, applicant: number, agree: boolean) =>
  AppRequest.post('/api/v1/room/mic/apply/agree', { data: { room_id: roomId, apply_user_id: applicant, agree } })

/**
 * Concerns the seat, not the stay in the room, which is the business of kickOutOfRoom.
 */
export const kickOffMic = (roomId: number, userId: number) =>
  AppRequest.post('/api/v1/room/mic/kickout', { data: { room_id: roomId, user_id: userId } })

/**
 * The minutes come from the duration sheet, for example 1440 for a day.
 */
export const kickOutOfRoom = (roomId: number, userId: number, minutes: number) =>
  AppRequest.post('/api/v1/room/audience/kick_out', { data: { room_id: roomId, user_id: userId, minutes } })

/**
 * Mind the order: the user comes first and the room last, the reverse of the functions around it.
 * Both are numbers, so the type checker does not notice a swap.
 */
export function setAudienceBlacklisted(userId: number, isAdded: boolean, roomId: number) {
  // The same body serves both directions; only the method differs, POST to add and DELETE to
  // remove.
  const data = { user_id: userId, room_id: roomId }
  return isAdded
    ? AppRequest.post('/api/v1/room/audience/black', { data })
    : AppRequest.delete('/api/v1/room/audience/black', { data })
}

/**
 * Has the same parameters as grantRoomEmcee, so that toggleRole on the user card can take either
 * one. With isGranted false the role is taken away.
 */
export const grantRoomAdmin = (roomId: number, userId: number, isGranted: boolean) =>
  AppRequest.post('/api/v1/room/admin/grant', { data: { room_id: roomId, user_id: userId, is_admin: isGranted } })

export const grantRoomEmcee = (roomId: number, userId: number, isGranted: boolean) =>
  AppRequest.post('/api/v1/room/emcee/grant', { data: { room_id: roomId, user_id: userId, is_emcee: isGranted } })

/** Switches between talking and a game. The room changes once its `room_change` message arrives. */
export const updateRoomMode = (roomId: number, playMode: number, gameId?: bigint) =>
  AppRequest.post('/api/v1/room_mode/update', {
    data: { room_id: roomId, play_mode: playMode, ...(gameId !== undefined && { game_id: gameId }) },
  })

export const followRoom = (roomId: number) => AppRequest.post('/api/v1/room/follow', { data: { room_id: roomId } })

/** The id of a random open room; 0: there is none. Links that name no room ask with `scene` 1. */
export const fetchRandomRoomId = ({ scene }: { scene: number }) =>
  AppRequest.get('/api/v1/room/random/choice', { queryParameters: { scene }, dataKey: 'room_id', as: int })

/** Current activities, for the party tab and the rooms. */
export const fetchFunctionEntrances = () =>
  AppRequest.get('/api/v1/common/function/entrance/settings', { as: RoomEntrance })

/** The rooms that are open now; with `type` 1 only those that play a game. */
export const fetchPartyRooms = (type?: number) =>
  AppRequest.getList('/api/v1/room/list', { queryParameters: { type }, listKey: 'room_list', as: PartyModel })

/**
 * Asks the same path as fetchFollowedRoomsPage, but without a cursor and read as PartyModel. A
 * change to that endpoint touches both.
 */
export const fetchFollowedPartyRooms = () =>
  AppRequest.getList('/api/v1/room/follow/list', { listKey: 'room_list', as: PartyModel })

export const fetchRoomEntranceConf = (roomId: number) =>
  AppRequest.get('/api/v1/room/entrance/conf', { queryParameters: { room_id: roomId }, as: RoomEntranceConf })

/** The link to the party ranking, and the avatar of yesterday's first. */
export class RankEntranceModel extends Model('RankEntranceModel', { link_url: text, yesterday_top1_avatar: text }) {}

export const fetchRoomConf = () => AppRequest.get('/api/v1/room/conf', { as: RankEntranceModel })

/**
 * Takes a path and returns a loader for its pages, 30 rooms at a time. The loader gets null for
 * the first page and sends an empty cursor then.
 */
const mineRooms = (path: string) => (after: string | null) =>
  fetchCursorPage(path, { listKey: 'room_list', as: MineRoomModel, after: after ?? '', queryParameters: { size: 30 } })
export const fetchManagedRoomsPage = mineRooms('/api/v1/room/manage/list')
export const fetchFollowedRoomsPage = mineRooms('/api/v1/room/follow/list')
