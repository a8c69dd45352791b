import { answerHandshake, HANDSHAKE } from './webFrame'

/** A game to open, and for whom. `viewSize` is the part of the element that nothing covers. */
export interface GameToOpen {
  gameId: string
  roomId: string
  userId: string
  /** Proves to the game who plays. The page loads meanwhile, and stays empty without a code. */
  code: Promise<string>
  viewSize: { view_game_rect: { left: number; top: number; right: number; bottom: number } }
}

export interface GameEvents {
  /** `method` is the event's name: `onGameStarted`, `onGameStateChange`, `onExpireCode` … */
  onEvent(method: string, about: Readonly<Record<string, unknown>>): void
  /** The game could not be loaded. */
  onGone(): void
}

export interface OpenGame {
  /** Shows the game. Do not move it in the page: the game would start anew. */
  readonly element: HTMLElement
  /** Sends a command to the game. 0: it was done. */
  notifyStateChange(state: string, data: object): Promise<number>
  close(): void
}

/** The service that has the games people play in rooms. */
export interface GamePlatform {
  open(game: GameToOpen, events: GameEvents): OpenGame
}

/** A page that has loaded but not said hello by then is no game. */
const SILENCE_MS = 1000
/** The origin of messages from a frame without an origin. */
const NO_ORIGIN = 'null'

/** Games as web pages, each in a frame without an origin. `url` is where they are. */
export const webGames = (url: string): GamePlatform => ({
  open: (game, events) => new FramedGame(`${url}/games/${game.gameId}`, game, events),
})

class FramedGame implements OpenGame {
  readonly element = document.createElement('iframe')
  private port: MessagePort | null = null
  private questions: ((errorCode: number) => void)[] = []
  private silence: ReturnType<typeof setTimeout> | undefined

  constructor(
    url: string,
    private readonly game: GameToOpen,
    private readonly events: GameEvents,
  ) {
    const { element } = this
    element.setAttribute('sandbox', 'allow-scripts')
    element.referrerPolicy = 'no-referrer'
    element.src = url
    element.addEventListener('load', () => {
      if (!this.port) this.silence = setTimeout(events.onGone, SILENCE_MS)
    })
    addEventListener('message', this.hearHandshake)
  }

  notifyStateChange(state: string, data: object): Promise<number> {
    return new Promise((answer) => {
      const id = this.questions.push(answer) - 1
      this.tell({ notify: { id, state, dataJson: JSON.stringify(data) } })
    })
  }

  close() {
    clearTimeout(this.silence)
    removeEventListener('message', this.hearHandshake)
    this.port?.close()
    this.element.remove()
  }

  private tell = (words: object) => this.port?.postMessage(JSON.stringify(words))

  // Only once: whatever loads in this frame later is not the game, and must get no code.
  private hearHandshake = ({ source, origin, data }: MessageEvent) => {
    const page = this.element.contentWindow
    if (data !== HANDSHAKE || !page || source !== page || origin !== NO_ORIGIN || this.port) return
    clearTimeout(this.silence)
    this.port = answerHandshake(page, '*', this.hear)
    void this.load()
  }

  private async load() {
    const { gameId: gameid, roomId: roomid, userId: userid, viewSize } = this.game
    const code = await this.game.code
    if (code) this.tell({ load: { gameid, roomid, userid, code, viewSize: JSON.stringify(viewSize) } })
  }

  private hear = (text: string) => {
    const { method, answer, errorCode, ...about } = JSON.parse(text)
    if (typeof method === 'string') this.events.onEvent(method, about)
    else this.questions[answer]?.(errorCode)
  }
}
