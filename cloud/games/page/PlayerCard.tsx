/*
 * Draws one seat: the face and name of its player or the signs of a free place, the mark it is
 * given, and a clock ring while the seat has time running.
 */
import type { VNode } from 'preact'
import { MOVE_MS } from '../GameTable'
import type { Seat } from '../Rules'
import type { TableView } from '../TableView'
import { tr } from './tr'

/** Somebody at the table; the ring around them is what is left of their minute. */
export function PlayerCard({ table, seat, mark }: { table: TableView; seat: Seat; mark: VNode }) {
  const player = table.players[seat]
  // Null, also from an empty list, hides the ring; 0 still draws it. With 20,000 ms used up the
  // delay is -20000ms, which starts the animation that far in, and a new `key` restarts it.
  const leftMs = table.leftMs[seat] ?? null
  return (
    <section class={`player ${player?.isAway ? 'is-away' : ''} ${player?.hasWon ? 'has-won' : ''}`}>
      <span class="face">
        {player ? <img src={player.avatar} alt="" /> : <span class="nobody">+</span>}
        {leftMs !== null && (
          <svg key={leftMs} viewBox="0 0 44 44" aria-hidden="true">
            <circle
              class="clock"
              cx="22"
              cy="22"
              r="20.5"
              pathLength="60"
              style={{ animationDelay: `${leftMs - MOVE_MS}ms` }}
            />
          </svg>
        )}
      </span>
      <span class="about">
        <b>{player?.nickname ?? tr('空位')}</b>
        {mark}
      </span>
    </section>
  )
}
