import type { Analytics, Properties } from '../platform/analytics'
import type { Attribution } from '../platform/attribution'
import { deviceNow } from '../platform/serverClock'
import { deviceConstants } from './device'
import { formatEpochMillis } from './formatEpochMillis'
import { logDebug, logError } from './log'
import { reactive } from './reactive'

// Statistics of what people do in the app, and of where new ones come from (attribution).

const START_LIMIT_MS = 3000
const KEPT_EVENTS = 200

let analytics: Analytics | null = null
let attribution: Attribution | null = null

/** The id that the attribution service gave this device; null until it has. */
export let attributionDistinctId: string | null = null

/**
 * Starts statistics and attribution. The app goes on without them when they do not answer in time. `userId` is who was
 * signed in when the app was last open.
 */
export async function initTracking(
  receivers: { analytics: Analytics; attribution: Attribution },
  networkType: () => string,
  userId: number | null,
) {
  attribution = receivers.attribution
  try {
    await withinLimit(attribution.start())
    attributionDistinctId = await withinLimit(attribution.distinctId())
    logDebug(`distinctId: ${attributionDistinctId}`, 'solar')
  } catch (error) {
    logError(`solarEngineInit error: ${error}`, 'solar')
  }
  // Events may be sent only from here on: without the device's id they belong to nobody.
  if (attributionDistinctId !== null) receivers.analytics.identify(attributionDistinctId)
  analytics = receivers.analytics
  if (userId) setTrackingAccount(userId)
  if (attributionDistinctId === null) return
  const device = deviceConstants()
  setAnalyticsUserProperties({
    device_id: attributionDistinctId,
    app_version: device?.appVersion ?? '',
    os: device?.osName ?? '',
    os_version: device?.osVersion ?? '',
    network_type: networkType(),
  })
}

function withinLimit<T>(work: Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout>
  const limit = new Promise<never>((_, refuse) => {
    timer = setTimeout(() => refuse(new Error('no answer in time')), START_LIMIT_MS)
  })
  return Promise.race([work, limit]).finally(() => clearTimeout(timer))
}

/** A time as the statistics take it: by the clock on the wall. */
export const trackedTime = (ms: number) => formatEpochMillis(ms, 'yyyy-MM-dd HH:mm:ss')

export interface TrackedEvent {
  id: number
  name: string
  properties: Properties
  time: number
}

/** The latest events, newest first, for the developer page. */
export const trackedEvents = reactive<readonly TrackedEvent[]>([])

const begun = new Map<string, number>()

/** Starts a timer: the next event of this name carries the seconds since this call. */
export const timeEvent = (name: string) => void begun.set(name, performance.now())

export function trackEvent(name: string, given: Properties = {}) {
  const since = begun.get(name)
  begun.delete(name)
  const properties = since === undefined ? given : { ...given, '#duration': (performance.now() - since) / 1000 }
  const kept = trackedEvents.peek().slice(0, KEPT_EVENTS - 1)
  trackedEvents.value = [{ id: (kept[0]?.id ?? 0) + 1, name, properties, time: deviceNow() }, ...kept]
  analytics?.track(name, properties)
}
export const setAnalyticsUserProperties = (properties: Properties) => analytics?.userSet(properties)
export const setAnalyticsSuperProperties = (properties: Properties) => analytics?.setSuperProperties(properties)
export const trackAppRegister = (type: string) => attribution?.track({ _eventType: '_appReg', _reg_type: type })
export const trackAppLogin = (type: string) => attribution?.track({ _eventType: '_appLogin', _login_type: type })
export const trackFirstChat = () => attribution?.track({ _eventType: 'appChat' })
export const trackFirstOrder = (currency: string, amount: number) =>
  attribution?.track({ _eventType: 'appOrder', currency_mark: currency, currency_number: String(amount) })

/** Whatever is reported from now on belongs to this person. */
export function setTrackingAccount(userId: number) {
  attribution?.login(String(userId))
  analytics?.login(String(userId))
}

export function endTrackingAccount() {
  attribution?.logout()
  analytics?.logout()
}
