import { OneClickPage, type OneClickPageConfig } from './OneClickPage'
import { showOutsidePage } from './showOutsidePage'

export type { OneClickPageConfig }

const LIMIT_MS = 10_000

export interface OneClickResult {
  /** 200: the person agreed, and the carrier confirms the number. */
  status: number
  token?: string
  process_id?: string
  authcode?: string
  errorCode?: string
}

/** Login with the number of the SIM card. The service shows a page of its own over the app's. */
export interface OneClickLogin {
  /** Asks the carrier for the number in advance, so that the page can open at once. */
  renewPreGetToken(): void
  requestToken(config: OneClickPageConfig): Promise<OneClickResult>
  dismissAuthView(): void
  /** Forgets the number: the login is not offered until `renewPreGetToken` is called again. */
  destroy(): void
  onSwitchButtonClick: (() => void) | null
}

/** Asks the local cloud, which plays the carrier: it knows each device's number and gives a token that works once. */
export class BrowserOneClickLogin implements OneClickLogin {
  onSwitchButtonClick: (() => void) | null = null
  private number: Promise<string | null> | null = null
  private closePage: (() => void) | null = null
  private round = 0

  constructor(
    private carrier: string,
    private device: string,
  ) {}

  renewPreGetToken() {
    this.number = fetch(`${this.carrier}/number?device=${this.device}`, { signal: AbortSignal.timeout(LIMIT_MS) })
      .then((answer) => (answer.ok ? answer.json() : { number: null }))
      .then((sim: { number: string | null }) => sim.number)
      .catch(() => null)
  }

  async requestToken(config: OneClickPageConfig): Promise<OneClickResult> {
    const round = ++this.round
    const number = await this.number
    if (!number) return { status: 500, errorCode: 'no_carrier' }
    // The carrier was slow, and the page has been dismissed meanwhile.
    if (round !== this.round) return { status: 400, errorCode: 'dismissed' }
    const answer = await this.ask(config, number)
    return answer === 'agreed' ? this.fetchToken() : { status: 400, errorCode: answer }
  }

  destroy() {
    this.number = null
  }

  dismissAuthView = () => {
    this.round++
    this.closePage?.()
  }

  // The page stays open until the app dismisses it, or the person would see a gap before the next one.
  private ask(config: OneClickPageConfig, number: string): Promise<string> {
    this.dismissAuthView()
    return new Promise((settle) => {
      const switchNumber = () => this.onSwitchButtonClick?.()
      const hide = showOutsidePage(
        <OneClickPage config={config} number={number} onAgree={() => settle('agreed')} onSwitch={switchNumber} />,
      )
      this.closePage = () => {
        this.closePage = null
        hide()
        settle('dismissed')
      }
    })
  }

  private async fetchToken(): Promise<OneClickResult> {
    try {
      const answer = await fetch(`${this.carrier}/token`, {
        method: 'POST',
        signal: AbortSignal.timeout(LIMIT_MS),
        headers: { 'Content-Type': 'application/json' },
        body: `{"device":"${this.device}"}`,
      })
      const { token } = await answer.json()
      return { status: 200, token, process_id: crypto.randomUUID?.() ?? token, authcode: token }
    } catch {
      return { status: 500, errorCode: 'carrier_unreachable' }
    }
  }
}
