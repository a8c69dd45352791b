import type { Kind } from '../../src/models/kinds'

/** The two places at a table. */
export type Seat = 0 | 1
export const SEATS: readonly Seat[] = [0, 1]
export const otherSeat = (seat: Seat): Seat => (seat === 0 ? 1 : 0)

/**
 * A game for two, as pure functions: a state and a move give the next state, or null where the move is not allowed.
 * A state is plain JSON and holds all that a page draws. It never changes.
 */
export interface Rules<State = any, Move = any> {
  /** How a move is read that a page has sent. */
  move: Kind<Move>
  /** `first` begins where one of them has to; they take turns in it. What chance decides follows from `seed`. */
  begin(first: Seat, seed: string): State
  /** Whose move is waited for: one, or both at once. Nobody: the game is over. */
  awaits(state: State): readonly Seat[]
  /** Once it is over; null: nobody has won. */
  winner(state: State): Seat | null
  play(state: State, seat: Seat, move: Move): State | null
  /** For how many ms pages show how it came to this. Clocks and residents wait for it. */
  showsFor?(state: State): number
  /** What somebody plays who plays badly. */
  guess(state: State, seat: Seat, random: () => number): Move
}
