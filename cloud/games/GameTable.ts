import { otherSeat, type Rules, SEATS, type Seat } from './Rules'

export const MOVE_MS = 60_000
/** For whose line has died: they may be back at once. */
export const GRACE_MS = 10_000

export interface Player {
  readonly userId: number
  isReady: boolean
  /** Nobody looks at the board there: the line is cut, or the room is small. */
  isAway: boolean
  /** How many they have made here. */
  moves: number
  /** Was away in this turn, and has had the time for it. */
  hasHadGrace: boolean
  /** Until when they have to move; null: it is not their turn. */
  until: number | null
}

/** How a game has ended, and for whom: others may sit there by now. */
export interface Outcome {
  players: readonly number[]
  /** Null: a draw. */
  winner: number | null
  by: 'play' | 'time' | 'leaving' | 'givingUp'
}

/** One table: who sits at it, and how their game stands. What it refuses has changed nothing. */
export class GameTable {
  readonly players: [Player | null, Player | null] = [null, null]
  private state: unknown = null
  private outcome: Outcome | null = null
  private rounds = 0
  /** Until when pages show how it came to this. */
  shownUntil = 0
  /** Counts what happened, for whoever planned something and looks again. */
  version = 0

  constructor(private readonly rules: Rules) {}

  get isPlaying() {
    return this.state !== null && this.outcome === null
  }

  seatOf = (userId: number): Seat | null => SEATS.find((seat) => this.players[seat]?.userId === userId) ?? null
  private playerOf = (userId: number) => this.players.find((player) => player?.userId === userId)
  /** Whose move is waited for. */
  awaited = (): readonly Seat[] => (this.isPlaying ? this.rules.awaits(this.state) : [])

  /** An empty one first. Then nobody holds a place that they neither play on nor look at. */
  openSeat(): Seat | null {
    if (this.isPlaying) return null
    const empty = SEATS.find((seat) => !this.players[seat])
    return empty ?? SEATS.find((seat) => this.players[seat]!.isAway) ?? null
  }

  sit(userId: number): boolean {
    if (this.seatOf(userId) !== null) return true
    const seat = this.openSeat()
    if (seat === null) return false
    this.players[seat] = { userId, isReady: false, isAway: false, moves: 0, hasHadGrace: false, until: null }
    return this.changed()
  }

  /** Whoever gets up in a game has lost it. */
  stand(userId: number): boolean {
    const seat = this.seatOf(userId)
    if (seat === null) return false
    if (this.isPlaying) this.end(otherSeat(seat), 'leaving')
    this.players[seat] = null
    return this.changed()
  }

  /** They have lost, and keep their place. */
  giveUp(userId: number): boolean {
    const seat = this.seatOf(userId)
    if (seat === null || !this.isPlaying) return false
    this.end(otherSeat(seat), 'givingUp')
    return this.changed()
  }

  /** Once both are, and look at the board, they play. */
  getReady(userId: number, now: number): boolean {
    const player = this.playerOf(userId)
    if (!player || this.isPlaying) return false
    player.isReady = true
    this.beginIfReady(now)
    return this.changed()
  }

  /** `after` so many of their own: a move that was sent twice counts once. */
  play(userId: number, move: unknown, now: number, after?: unknown): boolean {
    const seat = this.seatOf(userId)
    if (seat === null || !this.awaited().includes(seat)) return false
    const player = this.players[seat]!
    if (typeof after === 'number' && after !== player.moves) return false
    const next = this.rules.play(this.state, seat, this.rules.move.read(move))
    if (next === null) return false
    player.moves++
    player.until = null
    this.goOn(next, now)
    return this.changed()
  }

  guess = (seat: Seat, random: () => number): unknown => this.rules.guess(this.state, seat, random)

  comeBack(userId: number, now: number): boolean {
    const player = this.playerOf(userId)
    if (!player?.isAway) return false
    player.isAway = false
    this.beginIfReady(now)
    return this.changed()
  }

  /** `isCut`: they did not want it. Their clock waits a little, once in a turn. */
  goAway(userId: number, isCut = false): boolean {
    const player = this.playerOf(userId)
    if (!player || player.isAway) return false
    player.isAway = true
    if (isCut && player.until && !player.hasHadGrace) {
      player.until += GRACE_MS
      player.hasHadGrace = true
    }
    return this.changed()
  }

  /** Whoever has not moved in time has lost. */
  checkClock(now: number): boolean {
    const late = SEATS.find((seat) => (this.players[seat]?.until ?? Infinity) <= now)
    if (late === undefined) return false
    this.end(otherSeat(late), 'time')
    return this.changed()
  }

  /** As it was before anybody came. */
  clear() {
    this.players.fill(null)
    this.state = null
    this.outcome = null
    this.changed()
  }

  /** What stands on the table, for those who look at it. */
  shown(now: number) {
    const leftMs = this.players.map((player) => (player?.until ? Math.max(0, player.until - now) : null))
    const showsMs = Math.max(0, this.shownUntil - now)
    return { state: this.state, awaited: this.awaited(), outcome: this.outcome, leftMs, showsMs }
  }

  private beginIfReady(now: number) {
    if (this.isPlaying || !this.players.every((player) => player?.isReady && !player.isAway)) return
    const first: Seat = this.rounds++ % 2 === 0 ? 0 : 1
    this.outcome = null
    this.goOn(this.rules.begin(first, `${now}`), now)
  }

  private goOn(state: unknown, now: number) {
    this.state = state
    this.shownUntil = now + (this.rules.showsFor?.(state) ?? 0)
    const awaited = this.awaited()
    if (awaited.length === 0) return this.end(this.rules.winner(state), 'play')
    for (const seat of awaited) {
      const player = this.players[seat]!
      if (player.until) continue // still thinks about the same move
      player.until = this.shownUntil + MOVE_MS
      player.hasHadGrace = false
    }
  }

  private end(winner: Seat | null, by: Outcome['by']) {
    const players = this.players.map((player) => player!.userId)
    this.outcome = { players, winner: winner === null ? null : players[winner]!, by }
    for (const player of this.players) if (player) Object.assign(player, { isReady: false, until: null })
  }

  private changed(): true {
    this.version++
    return true
  }
}
