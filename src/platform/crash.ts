import { sendReport } from './sendReport'

/** The steps that led to a crash. */
export interface Breadcrumb {
  message: string
  category?: string
  data?: Record<string, unknown>
  timestamp: string
  level: string
}

export interface CrashScope {
  user: { id: string; username: string }
  tags: Record<string, string>
}

export interface CrashClient {
  start(options: { environment: string }, body: () => Promise<void>): Promise<void>
  addBreadcrumb(crumb: Breadcrumb): void
  configureScope(scope: CrashScope): void
}

const MAX_BREADCRUMBS = 100

/** Keeps the last steps in memory and sends them with an error to the crash receiver. */
export class BrowserCrashClient implements CrashClient {
  readonly crumbs: Breadcrumb[] = []
  private scope: CrashScope | null = null

  constructor(private receiver: string) {}

  async start(options: { environment: string }, body: () => Promise<void>) {
    const report = (error: unknown) => this.send(options.environment, error)
    globalThis.addEventListener?.('error', (event) => report(event.error ?? event.message))
    globalThis.addEventListener?.('unhandledrejection', (event) => report(event.reason))
    await body()
  }

  addBreadcrumb(crumb: Breadcrumb) {
    this.crumbs.push(crumb)
    if (this.crumbs.length > MAX_BREADCRUMBS) this.crumbs.shift()
  }

  configureScope(scope: CrashScope) {
    this.scope = scope
  }

  private send(environment: string, error: unknown) {
    const text = error instanceof Error ? (error.stack ?? String(error)) : String(error)
    sendReport(this.receiver, { environment, error: text, scope: this.scope, breadcrumbs: this.crumbs })
  }
}
