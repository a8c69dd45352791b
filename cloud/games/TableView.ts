import type { Outcome } from './GameTable'
import type { Seat } from './Rules'

/** The state of a table, sent to its pages each time that something has changed. */
export interface TableView<State = unknown> {
  players: readonly (PlayerView | null)[]
  /** Where the person at this page sits; null: they watch. */
  mySeat: Seat | null
  /** How many moves they have made there. */
  myMoves: number
  /** The state of the present game, or else of the last one. */
  state: State | null
  /** Whose move is waited for, and how long they still have. */
  awaited: readonly Seat[]
  leftMs: readonly (number | null)[]
  result: ResultView | null
  /** For how long the board still shows what led to this state. */
  showsMs: number
}

interface PlayerView {
  nickname: string
  avatar: string
  isReady: boolean
  isAway: boolean
  /** Whether they have won the last game. */
  hasWon: boolean
}

/** How the last game has ended. */
export interface ResultView {
  /** The winner's nickname; null: a draw. */
  winner: string | null
  /** Whether the person at this page has won; null: they did not play. */
  hasWon: boolean | null
  by: Outcome['by']
}
