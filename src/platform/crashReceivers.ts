import type { CrashReceiver, CrashReport } from './crash'
import type { Outbox } from './Outbox'

/** Sends crash reports to our own server. */
export class PlainCrashReceiver implements CrashReceiver {
  constructor(
    private outbox: Outbox,
    private environment: string,
  ) {}

  take({ error, ...report }: CrashReport) {
    const text = error instanceof Error ? (error.stack ?? String(error)) : String(error)
    this.outbox.add({ ...report, error: text, environment: this.environment, time: Date.now() })
  }
}

/** Lets the first page load first. */
const REST_MS = 2000

/** Sends crash reports to the Sentry service at `dsn`. Its client loads after the first page. */
export class SentryReceiver implements CrashReceiver {
  private early: CrashReport[] = []
  private send: ((report: CrashReport) => void) | null = null

  constructor(
    private dsn: string,
    private environment: string,
  ) {
    setTimeout(() => this.open(), REST_MS)
  }

  take(report: CrashReport) {
    if (this.send) this.send(report)
    else this.early.push(report)
  }

  private async open() {
    try {
      const { openSentry } = await import('./openSentry')
      this.send = openSentry(this.dsn, this.environment)
      for (const report of this.early.splice(0)) this.send(report)
    } catch {
      // Without a network its code could not load.
      addEventListener('online', () => this.open(), { once: true })
    }
  }
}
