// A game in a room, and the same page with nothing around it.
import { LocalStore } from '../../src/core/LocalStore'
import { find } from '../../src/core/services'
import { webGames } from '../../src/platform/games'
import { fetchGameCode } from '../../src/room/games/gamesApi'
import { updateRoomMode } from '../../src/room/roomApi'

const FIVE = 1676069429630722049n
const NORMAL = 0

const roomNow = () => find('RoomManager').room.peek()!
const frame = () => new Promise(requestAnimationFrame)

/** What rooms show once to everybody would lie over the game. */
export const skipHints = () => LocalStore.put('free_gift_tips_dialog_shown', true)

/** Settles once the board of the room's game stands in this window, with the time. */
export async function boardStands() {
  while (!roomNow().games.game.peek() || roomNow().games.status.peek() !== 'shown') await frame()
  return performance.timeOrigin + performance.now()
}

/** Gives the time at which it was asked for. */
export function startGame() {
  void roomNow().games.switchRoomGame(FIVE)
  return performance.timeOrigin + performance.now()
}

export async function endGame() {
  await updateRoomMode(roomNow().id, NORMAL)
  while (roomNow().games.game.peek()) await frame()
}

/** Milliseconds until the page of the game stands by itself. */
export async function openBareGame() {
  const from = performance.now()
  const { userId } = find('UserStore')
  const asked = {
    gameId: String(FIVE),
    roomId: String(roomNow().id),
    userId: String(userId),
    code: fetchGameCode(userId).then(({ data }) => data!.code),
    viewSize: { view_game_rect: { left: 0, top: 0, right: 0, bottom: 0 } },
  }
  const took = await new Promise<number>((done, fail) => {
    const bare = webGames(location.origin).open(asked, {
      onGone: () => fail(new Error('no game came')),
      onEvent(method) {
        if (method !== 'onGameStarted') return
        done(performance.now() - from)
        setTimeout(() => bare.close())
      },
    })
    bare.element.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; z-index: 99'
    document.body.append(bare.element)
  })
  return took
}
