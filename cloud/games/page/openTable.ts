import { connectToApp } from '../../../src/platform/framedPage'
import { openSocket } from '../../../src/platform/openSocket'
import type { TableView } from '../TableView'
import { type Ask, askInTurn } from './askInTurn'

/** Connects a page to the app that shows it, and to its table. `draw` hears of each change and each cut. */
export function openTable(draw: (table: TableView<any>, ask: Ask, isCut: boolean) => void) {
  let ask: Ask = async () => false

  function load({ code, roomid, gameid, viewSize }: Load) {
    const { top, bottom } = JSON.parse(viewSize).view_game_rect
    document.body.style.padding = `${top}px 0 ${bottom}px`
    const opened = openSocket(`//${location.host}/games`, { code, room: roomid, game: gameid })
    let last: TableView | null = null
    ask = askInTurn(opened, () => last?.myMoves)
    let isStarted = false
    opened.on('table', (table: TableView) => {
      last = table
      draw(table, ask, false)
      if (!isStarted) tell('onGameStarted')
      isStarted = true
      const state = table.awaited.length > 0 ? 'playing' : table.result ? 'over' : 'waiting'
      tell('onGameStateChange', { state, dataJson: JSON.stringify(table.result ?? {}) })
    })
    opened.on('disconnect', () => last && draw({ ...last, showsMs: 0 }, ask, true))
    opened.on('connect_error', ({ message }) => {
      if (message === 'expired') tell('onExpireCode')
      // The person has not quite entered the room yet.
      else if (message === 'outside') setTimeout(() => opened.connect(), AGAIN_MS)
    })
  }

  const sendToApp = connectToApp((text) => {
    const { load: asked, notify } = JSON.parse(text)
    if (asked) load(asked)
    const what = STATES[notify?.state]
    if (!notify) return
    const isDone = what ? ask(what) : Promise.resolve(false)
    void isDone.then((done) => sendToApp(JSON.stringify({ answer: notify.id, errorCode: done ? 0 : 1 })))
  })
  const tell = (method: string, about = {}) => sendToApp(JSON.stringify({ method, ...about }))
}

const AGAIN_MS = 300

/** What the app tells a page that it has opened. */
interface Load {
  code: string
  roomid: string
  gameid: string
  viewSize: string
}

/** What the app may tell the game, and what the cloud calls it. */
const STATES: Readonly<Record<string, 'in' | 'ready'>> = { app_common_self_in: 'in', app_common_self_ready: 'ready' }
