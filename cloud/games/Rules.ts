import type { FieldType } from '../../src/models/fieldTypes'

/** The two places at a table. */
export type Seat = 0 | 1
export const SEATS: readonly Seat[] = [0, 1]
export const otherSeat = (seat: Seat): Seat => (seat === 0 ? 1 : 0)

/**
 * A game for two, as pure functions: a state and a move give the next state, or null where the move is not allowed.
 * A state is plain JSON and holds all that a page draws. It never changes. Both players and all who watch are sent the
 * whole of it: what one of them must not know yet, such as a hidden card, `GameConnections` would have to leave out first.
 */
export interface Rules<State = any, Move = any> {
  /** Reads a move that a page has sent. */
  move: FieldType<Move>
  /**
   * `first` makes the first move, in games with turns. `seed` decides whatever is random; in the state, it also tells a
   * page that looks for it what is still to come.
   */
  begin(first: Seat, seed: string): State
  /** Whose move is waited for: one seat, or both at once. None: the game is over. */
  awaits(state: State): readonly Seat[]
  /** Asked once the game is over. Null: a draw. */
  winner(state: State): Seat | null
  play(state: State, seat: Seat, move: Move): State | null
  /** For how many ms pages show what led to this state, as when balls roll. Clocks and residents wait for it. */
  showsFor?(state: State): number
  /** The move of a resident. They play badly, so that people win. */
  pickMove(state: State, seat: Seat, random: () => number): Move
}
