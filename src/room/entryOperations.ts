import { isTreeShown, ROOM_SOURCE } from '../mission/luckyTree/LuckyTreeRoomEntry'
import { showLuckyTreeSheet } from '../mission/luckyTree/showLuckyTreeSheet'
import { isObject } from '../models/fieldTypes'
import { readJson } from '../models/json'
import { startPlayGame } from './games/startPlayGame'
import type { RoomController } from './RoomController'

/** Starts in a room what the link that led there asks for. */
export function runEntryOperation(room: RoomController, { operation = '', operationData = '{}' }) {
  const data = readJson(operationData)
  if (Object.hasOwn(operations, operation) && isObject(data)) operations[operation]!(room, data)
}

type Operation = (room: RoomController, data: Readonly<Record<string, unknown>>) => unknown

/** Game ids have up to 19 digits, and come as a number or as a text. */
function play(room: RoomController, gameId: unknown, awaitsGuest: boolean) {
  if (/^[1-9]\d{0,18}$/.test(String(gameId))) void startPlayGame(room, BigInt(String(gameId)), { awaitsGuest })
}

/** What a link can start in the room that it opens, by its number: `/room?id=5&operation=2` opens the gift panel. */
const operations: Readonly<Record<string, Operation>> = {
  1: ({ gifts }) => isTreeShown() && showLuckyTreeSheet(gifts, ROOM_SOURCE),
  2: ({ gifts }) => gifts.openPanel(),
  3: (room, { gameId }) => play(room, gameId, false),
  4: (room, { gameId }) => play(room, gameId, true),
}
