import { useEffect, useState } from 'preact/hooks'
import { otherSeat } from '../Rules'
import type { TableView } from '../TableView'
import type { Ask } from './openTable'
import { say } from './say'

const SURE_MS = 3000

interface Props {
  table: TableView
  ask: Ask
  /** The line to the table is gone for a moment. */
  isCut: boolean
}

/** How the game stands, in a word, and what the person can do about it. */
export const Controls = ({ table, hint, ask, isCut }: Props & { hint: string | null }) => (
  <footer>
    <p role="status">{isCut ? say('正在连接...') : (hint ?? wordsFor(table))}</p>
    {!isCut && <Buttons table={table} ask={ask} />}
  </footer>
)

function wordsFor({ players, mySeat, awaited, outcome, showsMs }: TableView): string {
  if (showsMs > 0) return ''
  if (outcome) return wordsAfter(players, mySeat, outcome)
  if (mySeat === null) return awaited.length === 0 ? '' : say('对局进行中')
  if (awaited.includes(mySeat)) return say('轮到你了')
  const other = players[otherSeat(mySeat)]
  if (!other) return say('等待对手加入')
  if (other.isAway) return say('对方暂时离开')
  return say(awaited.length === 0 ? '等待对手准备' : '对方思考中')
}

function wordsAfter(players: TableView['players'], mySeat: TableView['mySeat'], outcome: TableView['outcome']) {
  const { winner, by } = outcome!
  if (winner === null) return say('平局')
  const why = by === 'play' ? '' : ` · ${say(by === 'time' ? '超时' : '中途离开')}`
  if (mySeat !== null) return say(winner === mySeat ? '你赢了' : '你输了') + why
  return `${players[winner]?.nickname ?? ''} ${say('赢了')}${why}`
}

function Buttons({ table: { players, mySeat, awaited }, ask }: Omit<Props, 'isCut'>) {
  const isPlaying = awaited.length > 0
  const play = async () => (await ask('in')) && ask('ready')
  if (mySeat === null) {
    const isOpen = !isPlaying && players.some((player) => !player || player.isAway)
    return isOpen ? <Button name="加入游戏" run={play} /> : null
  }
  if (isPlaying) return <GiveUp run={() => ask('out')} />
  return (
    <>
      <Button isQuiet name="离开座位" run={() => ask('out')} />
      {!players[mySeat]!.isReady && <Button name="再来一局" run={() => ask('ready')} />}
    </>
  )
}

const Button = ({ name, run, isQuiet }: { name: string; run: () => unknown; isQuiet?: boolean }) => (
  <button type="button" class={isQuiet ? 'quiet' : ''} onClick={run}>
    {say(name)}
  </button>
)

/** Asks once more in its own place: nothing covers the board. */
function GiveUp({ run }: { run: () => unknown }) {
  const [isAsking, setAsking] = useState(false)
  useEffect(() => {
    if (!isAsking) return
    const timer = setTimeout(() => setAsking(false), SURE_MS)
    return () => clearTimeout(timer)
  }, [isAsking])
  return <Button isQuiet name={isAsking ? '确定认输？' : '认输'} run={isAsking ? run : () => setAsking(true)} />
}
