import { isTreeShown, ROOM_SIDE } from '../mission/luckyTree/LuckyTreeRoomEntry'
import { showLuckyTreeSheet } from '../mission/luckyTree/showLuckyTreeSheet'
import { readJson } from '../models/json'
import { isObject } from '../models/kinds'
import { startPlayGame } from './games/startPlayGame'
import type { RoomController } from './RoomController'

type Operation = (room: RoomController, about: Readonly<Record<string, unknown>>) => unknown

/** With all its digits: as a number in JSON, or as a text. */
function play(room: RoomController, gameId: unknown, waits: boolean) {
  if (/^[1-9]\d{0,18}$/.test(String(gameId))) void startPlayGame(room, BigInt(String(gameId)), { waits })
}

/** What somebody may come into a room for, by its number: `/room?id=5&operation=2`. */
const operations: Readonly<Record<string, Operation>> = {
  1: ({ gifts }) => isTreeShown() && showLuckyTreeSheet(gifts, ROOM_SIDE),
  2: ({ gifts }) => gifts.openPanel(),
  3: (room, { gameId }) => play(room, gameId, false),
  4: (room, { gameId }) => play(room, gameId, true),
}

export function runEntryOperation(room: RoomController, { operation = '', operationData = '{}' }) {
  const about = readJson(operationData)
  if (Object.hasOwn(operations, operation) && isObject(about)) operations[operation]!(room, about)
}
