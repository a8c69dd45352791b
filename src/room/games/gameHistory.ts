/*
 * Keeps the ids of the last games played in `LocalStore`, as one text joined by commas.
 */
import { LocalStore } from '../../core/LocalStore'
import type { RoomGameModel } from '../../models/game'

const MAX_GAMES = 20

const playedIds = () => LocalStore.get('history_game_types')?.split(',') ?? []

export function recordGameTypeHistory(gameId: bigint) {
  const id = String(gameId)
  // Playing 7 after 3, 7, 5 gives 7, 3, 5: no id stands twice.
  const ids = [id, ...playedIds().filter((other) => other !== id)]
  LocalStore.put('history_game_types', ids.slice(0, MAX_GAMES).join(','))
}

/** Puts the games last played first. */
export function orderGameTypesByHistory(games: readonly RoomGameModel[]): readonly RoomGameModel[] {
  const ids = playedIds()
  // Ids that the given list lacks are skipped.
  const played = ids.flatMap((id) => games.find(({ gameId }) => String(gameId) === id) ?? [])
  return [...played, ...games.filter((game) => !played.includes(game))]
}
