import { sendReport } from './sendReport'

export type Properties = Readonly<Record<string, unknown>>

/** Receives what people do: events, and what is known of the person. */
export interface Analytics {
  identify(distinctId: string): void
  login(accountId: string): void
  logout(): void
  setSuperProperties(properties: Properties): void
  userSet(properties: Properties): void
  track(name: string, properties: Properties): void
}

const SEND_AFTER_MS = 1000

/** Gathers what happens and posts it in one go, at the latest when the page hides. */
export class BrowserAnalytics implements Analytics {
  private waiting: Properties[] = []
  private distinctId = ''
  private accountId = ''
  private superProperties: Properties = {}

  constructor(private receiver: string) {
    addEventListener('visibilitychange', () => document.hidden && this.send())
  }

  identify(distinctId: string) {
    this.distinctId = distinctId
  }
  login(accountId: string) {
    this.accountId = accountId
  }
  logout() {
    this.accountId = ''
  }
  setSuperProperties(properties: Properties) {
    this.superProperties = { ...this.superProperties, ...properties }
  }
  userSet(properties: Properties) {
    this.add({ type: 'user_set', properties })
  }
  track(name: string, properties: Properties) {
    this.add({ type: 'track', name, properties: { ...this.superProperties, ...properties } })
  }

  private add(entry: Properties) {
    if (this.waiting.length === 0) setTimeout(() => this.send(), SEND_AFTER_MS)
    this.waiting.push({ ...entry, time: Date.now(), distinct_id: this.distinctId, account_id: this.accountId })
  }

  private send() {
    if (this.waiting.length === 0) return
    sendReport(this.receiver, this.waiting)
    this.waiting = []
  }
}
