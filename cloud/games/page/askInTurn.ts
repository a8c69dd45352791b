import type { Socket } from 'socket.io-client'
import { reviveSocket } from '../../../src/platform/openSocket'

/**
 * Asks the cloud for something at this table. The answer says whether it was done: what gets lost with the connection goes out
 * again once there is one.
 */
export type Ask = (what: 'in' | 'out' | 'ready' | 'move' | 'giveUp', about?: unknown) => Promise<boolean>

/**
 * Asks over a connection, one thing after the other: a slow one may carry the next move before the answer to the last.
 * `countMoves`: how many the person has made, by the newest state of the table.
 */
export function askInTurn(connection: Socket, countMoves: () => number | undefined): Ask {
  let last: Promise<unknown> = Promise.resolve()
  return (what, about) => {
    const answer = last.then(() => ask(connection, countMoves, what, about))
    last = answer
    return answer
  }
}

async function ask(connection: Socket, countMoves: () => number | undefined, ...[what, about]: Parameters<Ask>) {
  const before = countMoves()
  while (true) {
    // It may be dead, or only slow.
    const doubt = setTimeout(() => connection.connected && reviveSocket(connection), ANSWER_MS)
    const answer = await connection.emitWithAck(what, about, before).catch(() => null)
    clearTimeout(doubt)
    if (answer) return answer.errorCode === 0
    await new Promise((go) => connection.once('table', go))
    if (countMoves() !== before) return true // only the answer was lost
  }
}

const ANSWER_MS = 3000
