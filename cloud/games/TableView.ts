import type { Outcome } from './GameTable'
import type { Seat } from './Rules'

export interface PlayerView {
  nickname: string
  avatar: string
  isReady: boolean
  isAway: boolean
  /** The game that was played last. */
  hasWon: boolean
}

/** How the last game has ended. */
export interface ResultView {
  /** Their nickname; null: a draw. */
  winner: string | null
  /** Null: the person at this page has not played it. */
  hasWon: boolean | null
  by: Outcome['by']
}

/** What a page hears each time that something has changed at its table. */
export interface TableView<State = unknown> {
  players: readonly (PlayerView | null)[]
  /** Where the person at this page sits; null: they watch. */
  mySeat: Seat | null
  /** How many moves they have made there. */
  myMoves: number
  /** Of the game that is played, or was played last. */
  state: State | null
  /** Whose move is waited for, and how long they still have. */
  awaited: readonly Seat[]
  leftMs: readonly (number | null)[]
  result: ResultView | null
  /** For how long the board still shows how it came to this. */
  showsMs: number
}
