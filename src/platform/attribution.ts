import { lastingId } from './device'

/** Tells from where a person came; gives the device its distinct id. */
export interface Attribution {
  start(): Promise<void>
  distinctId(): Promise<string | null>
  login(accountId: string): void
  logout(): void
  track(event: Readonly<Record<string, string>>): void
}

/** Nobody advertises on one machine: the id is drawn once, and events go to the analytics receiver. */
export class BrowserAttribution implements Attribution {
  private accountId = ''

  constructor(private report: (name: string, properties: Readonly<Record<string, string>>) => void) {}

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
    this.report(event._eventType ?? 'attribution', { ...event, attribution_account: this.accountId })
  }
}
