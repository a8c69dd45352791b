import {
  BrowserClient,
  defaultStackParser,
  makeBrowserOfflineTransport,
  makeFetchTransport,
  Scope,
  type SeverityLevel,
} from '@sentry/browser'
import type { CrashReport } from './crash'

/** Gives the function that sends a report to Sentry. Its own collecting is off: ours masks secrets. */
export function openSentry(dsn: string, environment: string): (report: CrashReport) => void {
  const client = new BrowserClient({
    dsn,
    environment,
    integrations: [],
    stackParser: defaultStackParser,
    // Keeps reports that could not be sent, also over a restart.
    transport: (options) => makeBrowserOfflineTransport(makeFetchTransport)({ ...options, flushAtStartup: true }),
  })
  client.init()
  return ({ error, scope: known, device, breadcrumbs }) => {
    const scope = new Scope()
    scope.addEventProcessor((event) => ({ ...event, release: device.appVersion }))
    scope.setContext('device', { model: device.model })
    scope.setContext('os', { version: device.osVersion })
    scope.setUser(known?.user ?? null)
    scope.setTags(known?.tags ?? {})
    for (const { timestamp, level, ...crumb } of breadcrumbs)
      scope.addBreadcrumb({ ...crumb, level: level as SeverityLevel, timestamp: Date.parse(timestamp) / 1000 })
    client.captureException(error, { mechanism: { handled: false } }, scope)
  }
}
