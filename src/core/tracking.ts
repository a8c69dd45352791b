import type { Analytics, Properties } from '../platform/analytics'
import type { Attribution } from '../platform/attribution'
import { deviceConstants } from './device'
import { logDebug, logError } from './log'

const START_LIMIT_MS = 3000

let analytics: Analytics | null = null
let attribution: Attribution | null = null

/** The id that the attribution service gave this device; null until it has. */
export let attributionDistinctId: string | null = null

/** The app must not wait for its statistics: a receiver that does not answer is left behind. */
export async function initTracking(receivers: { analytics: Analytics; attribution: Attribution }, networkType: string) {
  attribution = receivers.attribution
  analytics = receivers.analytics
  try {
    await withinLimit(attribution.start())
    attributionDistinctId = await withinLimit(attribution.distinctId())
    logDebug(`distinctId: ${attributionDistinctId}`, 'solar')
  } catch (error) {
    logError(`solarEngineInit error: ${error}`, 'solar')
  }
  if (attributionDistinctId === null) return
  analytics.identify(attributionDistinctId)
  const device = deviceConstants()
  setAnalyticsUserProperties({
    device_id: attributionDistinctId,
    app_version: device?.appVersion ?? '',
    os: device?.osName ?? '',
    os_version: device?.osVersion ?? '',
    network_type: networkType,
  })
}

function withinLimit<T>(work: Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout>
  const limit = new Promise<never>((_, refuse) => {
    timer = setTimeout(() => refuse(new Error('no answer in time')), START_LIMIT_MS)
  })
  return Promise.race([work, limit]).finally(() => clearTimeout(timer))
}

export const trackEvent = (name: string, properties: Properties = {}) => analytics?.track(name, properties)
export const setAnalyticsUserProperties = (properties: Properties) => analytics?.userSet(properties)
export const setAnalyticsSuperProperties = (properties: Properties) => analytics?.setSuperProperties(properties)
export const setAnalyticsUser = (accountId: string) => analytics?.login(accountId)

export const setAttributionUser = (accountId: string) => attribution?.login(accountId)
export const trackAppRegister = (type: string) => attribution?.track({ _eventType: '_appReg', _reg_type: type })
export const trackAppLogin = (type: string) => attribution?.track({ _eventType: '_appLogin', _login_type: type })

export function endTrackingAccount() {
  attribution?.logout()
  analytics?.logout()
}
