/** One of the steps that led to a crash. */
export interface Breadcrumb {
  message: string
  category?: string
  data?: Record<string, unknown>
  timestamp: string
  level: string
}

/** Who crashed, and on which version. */
interface CrashScope {
  user: { id: string; username: string }
  tags: Record<string, string>
}

export interface CrashReport {
  error: unknown
  scope: CrashScope | null
  breadcrumbs: readonly Breadcrumb[]
}

export interface CrashReceiver {
  take(report: CrashReport): void
}

export interface CrashClient {
  start(receiver: CrashReceiver, body: () => Promise<void>): Promise<void>
  addBreadcrumb(crumb: Breadcrumb): void
  configureScope(scope: CrashScope): void
}

const MAX_BREADCRUMBS = 100

/** Reports each error that nobody caught, together with the last steps before it. */
export class BrowserCrashClient implements CrashClient {
  readonly crumbs: Breadcrumb[] = []
  private scope: CrashScope | null = null

  async start(receiver: CrashReceiver, body: () => Promise<void>) {
    const report = (error: unknown) => receiver.take({ error, scope: this.scope, breadcrumbs: [...this.crumbs] })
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
}
