import { otherSeat, type Rules, SEATS, type Seat } from './Rules'

/** One table of a game: who sits at it, and the state of their game. Methods give false where they changed nothing. */
export class GameTable {
  readonly players: [Player | null, Player | null] = [null, null]
  private state: unknown = null
  private outcome: Outcome | null = null
  private rounds = 0
  /** Until when pages show the last move, as when balls roll. */
  shownUntil = 0
  /** Grows with each change: tells a resident who planned something whether it still applies. */
  version = 0

  constructor(private readonly rules: Rules) {}

  get isPlaying() {
    return this.state !== null && this.outcome === null
  }

  seatOf = (userId: number): Seat | null => SEATS.find((seat) => this.players[seat]?.userId === userId) ?? null
  private playerOf = (userId: number) => this.players.find((player) => player?.userId === userId)
  /** The seats whose move is waited for. */
  awaited = (): readonly Seat[] => (this.isPlaying ? this.rules.awaits(this.state) : [])

  emptySeat = (): Seat | null => (this.isPlaying ? null : (SEATS.find((seat) => !this.players[seat]) ?? null))

  /** `replaces`: they may also take the place of a player who is away. */
  sit(userId: number, replaces = false): boolean {
    if (this.seatOf(userId) !== null) return true
    const away = replaces && !this.isPlaying ? SEATS.find((seat) => this.players[seat]?.isAway) : undefined
    const seat = this.emptySeat() ?? away
    if (seat === undefined) return false
    this.players[seat] = { userId, isReady: false, isAway: false, moves: 0, hasHadGrace: false, until: null }
    return this.changed()
  }

  /** Leaves the seat. In a game that means to lose it. */
  stand(userId: number): boolean {
    const seat = this.seatOf(userId)
    if (seat === null) return false
    if (this.isPlaying) this.end(otherSeat(seat), 'leaving')
    this.players[seat] = null
    return this.changed()
  }

  /** Loses the game and keeps the seat. */
  giveUp(userId: number): boolean {
    const seat = this.seatOf(userId)
    if (seat === null || !this.isPlaying) return false
    this.end(otherSeat(seat), 'givingUp')
    return this.changed()
  }

  /** The game begins once both are ready and look at the board. */
  getReady(userId: number, now: number): boolean {
    const player = this.playerOf(userId)
    if (!player || this.isPlaying) return false
    player.isReady = true
    this.beginIfReady(now)
    return this.changed()
  }

  /** `after`: how many moves they had made before. So a move that is sent twice counts once. */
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

  pickMove = (seat: Seat, random: () => number): unknown => this.rules.pickMove(this.state, seat, random)

  comeBack(userId: number, now: number): boolean {
    const player = this.playerOf(userId)
    if (!player?.isAway) return false
    player.isAway = false
    this.beginIfReady(now)
    return this.changed()
  }

  /** `isCut`: their connection was cut. They get a little more time, once in a turn. */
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

  /** Whoever has not moved in time has lost. If both have not, the game ends as it stands. */
  checkClock(now: number): boolean {
    const [late, ...others] = SEATS.filter((seat) => (this.players[seat]?.until ?? Infinity) <= now)
    if (late === undefined) return false
    this.end(others.length > 0 ? this.rules.winner(this.state) : otherSeat(late), 'time')
    return this.changed()
  }

  clear() {
    this.players.fill(null)
    this.state = null
    this.outcome = null
    this.changed()
  }

  /** The state of the table, as pages are sent it. */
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

export const MOVE_MS = 60_000
/** More time for a player whose connection was cut: they may be back at once. */
const GRACE_MS = 10_000

export interface Player {
  readonly userId: number
  isReady: boolean
  /** They don't see the board: their connection is cut, or the room is a small window. */
  isAway: boolean
  /** How many they have made since they sat down. */
  moves: number
  /** Had more time in this turn already, as their connection was cut. */
  hasHadGrace: boolean
  /** Until when they have to move; null: it is not their turn. */
  until: number | null
}

/** How a game has ended. It names the players, as others may sit there by now. */
export interface Outcome {
  players: readonly number[]
  /** Null: a draw. */
  winner: number | null
  by: 'play' | 'time' | 'leaving' | 'givingUp'
}
