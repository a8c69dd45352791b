import { expect, test } from 'vitest'
import type { Properties } from '../platform/analytics'
import { initTracking } from './tracking'

test('statistics learn of the network as it is once they are ready', async () => {
  const known: Properties[] = []
  let network = '无网络'
  const ignore = () => {}
  const account = { login: ignore, logout: ignore, track: ignore }
  const analytics = {
    ...account,
    identify: ignore,
    setSuperProperties: ignore,
    userSet: (given: Properties) => known.push(given),
  }
  const attribution = { ...account, start: async () => {}, distinctId: async () => 'device' }
  const ready = initTracking({ analytics, attribution }, () => network)
  network = 'wifi'
  await ready
  expect(known).toMatchObject([{ network_type: 'wifi', device_id: 'device' }])
})
