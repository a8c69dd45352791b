/*
 * Runs the tracking module against a real `BrowserAnalytics` whose records land in an array, with
 * a stub for attribution that answers at once. It follows one person from start to sign-out.
 */
import { expect, test } from 'vitest'
import { BrowserAnalytics, type Properties } from '../platform/analytics'
import {
  endTrackingAccount,
  initTracking,
  setAnalyticsSuperProperties,
  setAnalyticsUserProperties,
  setTrackingAccount,
  trackEvent,
} from './tracking'

const ignore = () => {}
const attribution = {
  start: async () => {},
  distinctId: async () => 'device',
  login: ignore,
  logout: ignore,
  track: ignore,
}

test('each record names its device, and nothing of a person outlives the sign-out', async () => {
  const sent: Properties[] = []
  const analytics = new BrowserAnalytics({ add: (record) => sent.push(record) }, 'app')
  let network = '无网络'
  const ready = initTracking({ analytics, attribution }, () => network, null)
  network = 'wifi'
  // `initTracking` is still waiting for the device's id, so there is no analytics yet and this
  // call does nothing. The single record expected below gets 'wifi' because the network is read
  // only after that wait.
  setAnalyticsUserProperties({ network_type: network })
  await ready
  expect(sent).toMatchObject([{ distinct_id: 'device', properties: { network_type: 'wifi', device_id: 'device' } }])

  setTrackingAccount(1001)
  setAnalyticsSuperProperties({ public_id: 7 })
  trackEvent('hers', { at: 1 })
  endTrackingAccount()
  trackEvent('nobodys')
  expect(sent.slice(1)).toMatchObject([
    { name: 'hers', account_id: '1001', properties: { public_id: 7, at: 1 } },
    { name: 'nobodys', account_id: '', distinct_id: 'device' },
  ])
  // `toMatchObject` lets extra properties pass, so only this exact comparison shows that
  // `public_id` is gone.
  expect(sent.at(-1)!.properties).toEqual({})
})
