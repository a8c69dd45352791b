import { useEffect, useState } from 'preact/hooks'
import { otherSeat } from '../Rules'
import type { ResultView, TableView } from '../TableView'
import type { Ask } from './askInTurn'
import { type GameText, tr } from './tr'

const SURE_MS = 3000

interface Props {
  table: TableView
  ask: Ask
  /** The connection is gone for a moment. */
  isCut: boolean
}

/** The state of the game in a few words, and the buttons below the board. */
export const Controls = ({ table, hint, ask, isCut }: Props & { hint: string | null }) => (
  <footer>
    <p role="status">{isCut ? tr('正在连接...') : (hint ?? wordsFor(table))}</p>
    {!isCut && <Buttons table={table} ask={ask} />}
  </footer>
)

function wordsFor({ players, mySeat, awaited, result, showsMs }: TableView): string {
  if (showsMs > 0) return ''
  // Whoever is seated for the next game reads whom they wait for.
  const isNext = mySeat !== null && (players[mySeat]!.isReady || result?.hasWon === null)
  if (mySeat !== null && !isNext && players[otherSeat(mySeat)]?.isReady) return tr('对方准备好了')
  if (result && !isNext) return wordsAfter(result)
  if (mySeat === null) return awaited.length === 0 ? '' : tr('对局进行中')
  if (awaited.includes(mySeat)) return tr('轮到你了')
  const other = players[otherSeat(mySeat)]
  if (!other) return tr('等待对手加入')
  if (other.isAway) return tr('对方暂时离开')
  return tr(awaited.length === 0 ? '等待对手准备' : '对方思考中')
}

// Why somebody has lost, as they read it, as the winner does, and whoever watches.
const REASONS: Record<ResultView['by'], readonly [lost: GameText, won: GameText, watched: GameText] | null> = {
  play: null,
  time: ['超时', '对方超时', '对方超时 '],
  leaving: ['中途离开', '对方离开', '对方离开 '],
  givingUp: ['主动认输', '对方认输', '对方认输 '],
}

function wordsAfter({ winner, hasWon, by }: ResultView) {
  if (winner === null) return tr('平局')
  const reason = REASONS[by]?.[hasWon === null ? 2 : hasWon ? 1 : 0]
  const why = reason ? ` · ${tr(reason)}` : ''
  return (hasWon === null ? `${winner} ${tr('赢了')}` : tr(hasWon ? '你赢了' : '你输了')) + why
}

function Buttons({ table: { players, mySeat, awaited, showsMs }, ask }: Omit<Props, 'isCut'>) {
  const isPlaying = awaited.length > 0
  if (mySeat === null) {
    const isFull = !players.includes(null)
    const play = async () => (await ask('in', isFull)) && ask('ready')
    const isOpen = !isPlaying && (!isFull || players.some((player) => player!.isAway))
    return isOpen ? <Button name="加入游戏" run={play} /> : null
  }
  if (isPlaying) return <GiveUp run={() => ask('giveUp')} isOff={showsMs > 0} />
  return (
    <>
      <Button isQuiet name="离开座位" run={() => ask('out')} />
      {!players[mySeat]!.isReady && <Button name="再来一局" run={() => ask('ready')} />}
    </>
  )
}

interface ButtonProps {
  name: GameText
  run: () => unknown
  isQuiet?: boolean
  isOff?: boolean
}

// The name is the key: a button with another name is a new one, and the second tap of a quick finger does not press it.
const Button = ({ name, run, isQuiet, isOff }: ButtonProps) => (
  <button key={name} type="button" class={isQuiet ? 'quiet' : ''} disabled={isOff} onClick={run}>
    {tr(name)}
  </button>
)

/**
 * Asks for a second tap on the same button, so that no dialog covers the board. It is off while the board still shows a
 * move, which may have ended the game.
 */
function GiveUp({ run, isOff }: Pick<ButtonProps, 'run' | 'isOff'>) {
  const [isAsking, setAsking] = useState(false)
  useEffect(() => {
    if (!isAsking) return
    const timer = setTimeout(() => setAsking(false), SURE_MS)
    return () => clearTimeout(timer)
  }, [isAsking])
  return (
    <Button
      isQuiet
      isOff={isOff}
      name={isAsking ? '确定认输？' : '认输'}
      run={isAsking ? run : () => setAsking(true)}
    />
  )
}
