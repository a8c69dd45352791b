/*
 * Turns events and properties of the person into records and hands them to the outbox, which
 * stores and sends them. The ids and the super properties live in this object, and each record
 * takes them as they are when it is made, so later changes do not touch it.
 */
import type { Outbox } from './Outbox'

export type Properties = Readonly<Record<string, unknown>>

/** The statistics service: receives events, and properties of the person. */
export interface Analytics {
  identify(distinctId: string): void
  login(accountId: string): void
  /** Events after this carry nothing of the person. */
  logout(): void
  /** Added to every event until the logout. */
  setSuperProperties(properties: Properties): void
  userSet(properties: Properties): void
  track(name: string, properties: Properties): void
}

export class BrowserAnalytics implements Analytics {
  private distinctId = ''
  private accountId = ''
  private superProperties: Properties = {}

  constructor(
    private outbox: Pick<Outbox, 'add'>,
    private appId: string,
  ) {}

  identify(distinctId: string) {
    this.distinctId = distinctId
  }
  login(accountId: string) {
    this.accountId = accountId
  }
  logout() {
    // `distinctId` stays, so later events still carry it, with an empty account.
    this.accountId = ''
    this.superProperties = {}
  }
  setSuperProperties(properties: Properties) {
    this.superProperties = { ...this.superProperties, ...properties }
  }
  userSet(properties: Properties) {
    // Goes without the super properties, unlike `track`.
    this.add({ type: 'user_set', properties })
  }
  track(name: string, properties: Properties) {
    // The event's own properties win: a super property `a: 1` and an event's `a: 2` are sent as 2.
    this.add({ type: 'track', name, properties: { ...this.superProperties, ...properties } })
  }

  private add(entry: Properties) {
    const { appId, distinctId, accountId } = this
    // The time is that of the event, not of the sending, which may come much later.
    this.outbox.add({ ...entry, time: Date.now(), app_id: appId, distinct_id: distinctId, account_id: accountId })
  }
}
