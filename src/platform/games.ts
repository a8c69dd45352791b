import { answerHello, HELLO } from './webFrame'

/** A game to open, and for whom. `viewSize` says which part of the element is free for it. */
export interface GameToOpen {
  gameId: string
  roomId: string
  userId: string
  /** Lets the game know that it speaks for this person. The page comes meanwhile; without one it stays empty. */
  code: Promise<string>
  viewSize: { view_game_rect: { left: number; top: number; right: number; bottom: number } }
}

export interface GameEvents {
  /** By its name: `onGameStarted`, `onGameStateChange`, `onExpireCode` … */
  onEvent(method: string, about: Readonly<Record<string, unknown>>): void
  /** There is no such game, or nobody answers. */
  onGone(): void
}

export interface OpenGame {
  /** Shows the game. Moved in the page it would begin anew. */
  readonly element: HTMLElement
  /** Tells it something. 0: it was done. */
  notifyStateChange(state: string, data: object): Promise<number>
  close(): void
}

/** Where the games come from that people play in rooms. */
export interface GamePlatform {
  open(game: GameToOpen, events: GameEvents): OpenGame
}

/** Who has loaded and not said hello by then is no game. */
const SILENCE_MS = 1000
/** What comes from a game without an origin comes from "null", and reaches it under any name only. */
const NOBODY = 'null'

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
    addEventListener('message', this.hearHello)
  }

  notifyStateChange(state: string, data: object): Promise<number> {
    return new Promise((answer) => {
      const id = this.questions.push(answer) - 1
      this.tell({ notify: { id, state, dataJson: JSON.stringify(data) } })
    })
  }

  close() {
    clearTimeout(this.silence)
    removeEventListener('message', this.hearHello)
    this.port?.close()
    this.element.remove()
  }

  private tell = (words: object) => this.port?.postMessage(JSON.stringify(words))

  // Once: whatever else comes into this frame is not the game, and gets no code.
  private hearHello = ({ source, origin, data }: MessageEvent) => {
    const page = this.element.contentWindow
    if (data !== HELLO || !page || source !== page || origin !== NOBODY || this.port) return
    clearTimeout(this.silence)
    this.port = answerHello(page, '*', this.hear)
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
