import { type ComponentType, render } from 'preact'
import type { Seat } from '../Rules'
import type { TableView } from '../TableView'
import { Controls } from './Controls'
import { type Ask, openTable } from './openTable'
import { Player } from './Player'
import tableStyle from './table.css?inline'

export interface BoardProps<State, Move> {
  /** Null: nobody has played here yet. */
  state: State | null
  /** Where the person sits; null: they watch. */
  mySeat: Seat | null
  /** Null while it is not their turn. */
  play: ((move: Move) => Promise<boolean>) | null
}

interface Game<State, Move> {
  Board: ComponentType<BoardProps<State, Move>>
  /** What stands beside a player's name: the colour of their stones, their points. */
  Mark: ComponentType<{ state: State | null; seat: Seat }>
  /** The styles of both. */
  style: string
}

/** Draws a table: who plays, the game's own board between them, and what the person can do. */
export function showGame<State, Move>({ Board, Mark, style }: Game<State, Move>) {
  document.head.append(Object.assign(document.createElement('style'), { textContent: tableStyle + style }))
  const draw = (table: TableView<State>, ask: Ask) => {
    const { state, mySeat, awaited } = table
    const isMyTurn = mySeat !== null && awaited.includes(mySeat)
    render(
      <main>
        <header>
          {([0, 1] as const).map((seat) => (
            <Player key={seat} table={table} seat={seat} mark={<Mark state={state} seat={seat} />} />
          ))}
        </header>
        <div class="board">
          <Board state={state} mySeat={mySeat} play={isMyTurn ? (move) => ask('move', move) : null} />
        </div>
        <Controls table={table} ask={ask} />
      </main>,
      document.body,
    )
  }
  openTable(draw)
}
