import { lastingId } from './device'
import type { Outbox } from './Outbox'

/** Tells from where a person came; gives the device its distinct id. */
export interface Attribution {
  start(): Promise<void>
  distinctId(): Promise<string | null>
  login(accountId: string): void
  logout(): void
  track(event: Readonly<Record<string, string>>): void
}

/** No advertisement leads to a web page: the id is drawn once, and events go where the statistics go. */
export class BrowserAttribution implements Attribution {
  private accountId = ''

  constructor(
    private outbox: Pick<Outbox, 'add'>,
    private appKey: string,
  ) {}

  async start() {}

  async distinctId() {
    return lastingId('distinct_id', 16)
  }

  login(accountId: string) {
    this.accountId = accountId
  }
  logout() {
    this.accountId = ''
  }
  track(event: Readonly<Record<string, string>>) {
    const properties = { ...event, attribution_account: this.accountId }
    this.outbox.add({ type: 'attribution', time: Date.now(), app_key: this.appKey, properties })
  }
}
