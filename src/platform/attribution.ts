import { persistentId } from './device'
import type { Outbox } from './Outbox'

/** The service that knows which advertisement brought a person. It gives the device its distinct id. */
export interface Attribution {
  start(): Promise<void>
  distinctId(): Promise<string | null>
  login(accountId: string): void
  logout(): void
  track(event: Readonly<Record<string, string>>): void
}

/** No advertisement leads to the web app: the id is random, and events go to the statistics. */
export class BrowserAttribution implements Attribution {
  private accountId = ''
  private readonly id = persistentId('distinct_id', 16)

  constructor(
    private outbox: Pick<Outbox, 'add'>,
    private appKey: string,
  ) {}

  async start() {}

  async distinctId() {
    return this.id
  }

  login(accountId: string) {
    this.accountId = accountId
  }
  logout() {
    this.accountId = ''
  }
  track(event: Readonly<Record<string, string>>) {
    const properties = { ...event, attribution_account: this.accountId }
    this.outbox.add({ type: 'attribution', time: Date.now(), app_key: this.appKey, distinct_id: this.id, properties })
  }
}
