import { GameCode, RoomGameModel } from '../../models/game'
import { int } from '../../models/Model'
import { AppRequest } from '../../net/AppRequest'

const HOUR_MS = 3_600_000

/** The games that rooms can play. */
export const fetchRoomGames = () => AppRequest.getList('/api/v1/game/sud/list', { listKey: 'list', as: RoomGameModel })

/** A code that tells the game service who plays. */
export const fetchGameCode = (userId: number) =>
  AppRequest.ask('/api/v1/game/sud/code', {
    data: { uid: String(userId), expire_duration: HOUR_MS },
    as: GameCode,
  })

/** A room with an open place in this game; 0: there is none. */
export const matchGameRoom = (gameId: bigint) =>
  AppRequest.ask('/api/v1/room/game/match', { data: { game_id: gameId }, dataKey: 'room_id', as: int })
