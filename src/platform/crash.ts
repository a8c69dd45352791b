import type { Device } from './device'

/** One of the steps that led to a crash. */
export interface Breadcrumb {
  message: string
  category?: string
  data?: Record<string, unknown>
  timestamp: string
  level: string
}

/** Who is signed in, and what reports can be searched by. */
interface CrashScope {
  user: { id: string; username: string }
  tags: Record<string, string>
}

export interface CrashReport {
  error: unknown
  /** Null until somebody has signed in. */
  scope: CrashScope | null
  device: Readonly<CrashedDevice>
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

type CrashedDevice = Pick<Device, 'appVersion' | 'model' | 'osVersion'>

const MAX_BREADCRUMBS = 100

/** Reports each error that nobody caught, together with the last steps before it. */
export class BrowserCrashClient implements CrashClient {
  readonly crumbs: Breadcrumb[] = []
  private scope: CrashScope | null = null

  constructor(private device: CrashedDevice) {}

  async start(receiver: CrashReceiver, body: () => Promise<void>) {
    const { appVersion, model, osVersion } = this.device
    const device = { appVersion, model, osVersion }
    const report = (error: unknown) =>
      receiver.take({ error, scope: this.scope, device, breadcrumbs: [...this.crumbs] })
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
