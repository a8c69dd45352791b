import {
  BrowserClient,
  defaultStackParser,
  makeBrowserOfflineTransport,
  makeFetchTransport,
  Scope,
  type SeverityLevel,
} from '@sentry/browser'
import type { CrashReport } from './crash'

/** Its client only carries: errors and steps are gathered by our own, which knows what must not be told. */
export function openSentry(dsn: string, environment: string): (report: CrashReport) => void {
  const client = new BrowserClient({
    dsn,
    environment,
    integrations: [],
    stackParser: defaultStackParser,
    // Keeps what finds no network, also over a restart.
    transport: (options) => makeBrowserOfflineTransport(makeFetchTransport)({ ...options, flushAtStartup: true }),
  })
  client.init()
  return ({ error, scope: known, breadcrumbs }) => {
    const scope = new Scope()
    scope.setUser(known?.user ?? null)
    scope.setTags(known?.tags ?? {})
    for (const { timestamp, level, ...crumb } of breadcrumbs)
      scope.addBreadcrumb({ ...crumb, level: level as SeverityLevel, timestamp: Date.parse(timestamp) / 1000 })
    client.captureException(error, { mechanism: { handled: false } }, scope)
  }
}
