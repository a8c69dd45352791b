import { type ComponentType, render } from 'preact'
import type { Seat } from '../Rules'
import type { TableView } from '../TableView'
import type { Ask } from './askInTurn'
import { Controls } from './Controls'
import { openTable } from './openTable'
import { PlayerCard } from './PlayerCard'
import tableStyle from './table.css?inline'

/** Draws a table: who plays, the game's own board between them, and what the person can do. */
export function showGame<State, Move>({ Board, Mark, hint, style }: Game<State, Move>) {
  document.head.append(Object.assign(document.createElement('style'), { textContent: tableStyle + style }))
  let settled: TableView<State> | null = null
  let settling: ReturnType<typeof setTimeout> | undefined

  const draw = (table: TableView<State>, ask: Ask, isCut: boolean) => {
    clearTimeout(settling)
    const { state, mySeat, players, showsMs } = table
    // While the board still shows the last move, the names and buttons around it must not give the result away.
    if (showsMs > 0) settling = setTimeout(() => draw(after(table), ask, false), showsMs)
    else settled = table
    const around = showsMs > 0 ? { ...(settled ?? table), players, mySeat, showsMs, leftMs: [] } : table
    const isPlaying = showsMs === 0 && table.awaited.length > 0
    // Also while the connection is cut: a move goes out once there is one again.
    const isMyTurn = showsMs === 0 && mySeat !== null && table.awaited.includes(mySeat)
    render(
      <main>
        <header>
          {([0, 1] as const).map((seat) => (
            <PlayerCard key={seat} table={around} seat={seat} mark={<Mark state={around.state} seat={seat} />} />
          ))}
        </header>
        <div class="board">
          <Board state={state} mySeat={mySeat} play={isMyTurn ? (move) => ask('move', move) : null} showsMs={showsMs} />
        </div>
        <Controls
          table={around}
          hint={(isPlaying && mySeat !== null && hint?.(state!, mySeat)) || null}
          ask={ask}
          isCut={isCut}
        />
      </main>,
      document.body,
    )
  }
  openTable(draw)
}

export interface BoardProps<State, Move> {
  /** Null: nobody has played here yet. */
  state: State | null
  /** Where the person sits; null: they watch. */
  mySeat: Seat | null
  /** Null while it is not their turn. */
  play: ((move: Move) => Promise<boolean>) | null
  /** For how long the board still shows what led to this state, as the rules say. */
  showsMs: number
}

interface Game<State, Move> {
  Board: ComponentType<BoardProps<State, Move>>
  /** What stands beside a player's name: the colour of their stones, their points. */
  Mark: ComponentType<{ state: State | null; seat: Seat }>
  /** What to do now, where "your turn" would say too little. */
  hint?: (state: State, mySeat: Seat) => string | null
  /** The styles of both. */
  style: string
}

/** A table as it is once the board has shown everything. */
const after = <State,>(table: TableView<State>): TableView<State> => ({
  ...table,
  leftMs: table.leftMs.map((ms) => ms && ms - table.showsMs),
  showsMs: 0,
})
