import type { Emblem } from '../pictures/emblems'
import { blocks } from './blocks/rules'
import { eightBall } from './eightBall/rules'
import { fiveInARow } from './fiveInARow/rules'
import type { GameText } from './page/tr'
import type { Rules } from './Rules'

export interface Game {
  /** Any number of up to 19 digits that no other game has. Rooms keep it, and `chatGames` in the app names it. */
  id: bigint
  name: GameText
  icon: Emblem
  rules: Rules
  /** The script of its page, with all that it imports in one text. */
  page: () => Promise<{ default: string }>
}

/** What people can play in a room. */
export const games: readonly Game[] = [
  {
    id: 1676069429630722049n,
    name: '五子棋',
    icon: 'five',
    rules: fiveInARow,
    page: () => import('./fiveInARow/page.tsx?page'),
  },
  {
    id: 1800792634548629505n,
    name: '方块大师',
    icon: 'blocks',
    rules: blocks,
    page: () => import('./blocks/page.tsx?page'),
  },
  {
    id: 1739914495960793090n,
    name: '桌球',
    icon: 'eight',
    rules: eightBall,
    page: () => import('./eightBall/page.tsx?page'),
  },
]

/** Stands for no game in particular: the first one is played. */
const ANY_GAME = 1468180338417074177n

export const gameById = (id: bigint): Game | undefined =>
  id === ANY_GAME ? games[0] : games.find((game) => game.id === id)
