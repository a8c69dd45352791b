/*
 * Sends one crash report through SentryReceiver to a local test cloud and reads back the envelope
 * that arrives. BrowserCrashClient serves only to collect the breadcrumb: its `start` is not
 * called, and the report is handed to the receiver directly.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { BrowserCrashClient } from './crash'
import { SentryReceiver } from './crashReceivers'
import './openSentry' // at hand: on a busy machine its large client takes longer than a test waits

test('a Sentry service hears of the error, the version, the device, the person and the steps before it', async () => {
  vi.stubGlobal('addEventListener', () => {}) // its client waits for the network to come back
  onTestFinished(() => void vi.unstubAllGlobals())
  const { site, origin } = await startTestCloud()
  const envelopes: string[] = []
  site.post('/sentry/api/7/envelope/', async (c) => {
    envelopes.push(await c.req.text())
    return c.json({})
  })
  // Puts `key@` before the host; with 7 as the project, the client posts to
  // `/sentry/api/7/envelope/`, the route above.
  const receiver = new SentryReceiver(`${origin.replace('//', '//key@')}/sentry/7`, 'pro')
  const device = { appVersion: '1.2.0', model: 'Pixel 7', osVersion: '14' }
  const client = new BrowserCrashClient(device)
  client.addBreadcrumb({ message: '/room', category: 'route', level: 'debug', timestamp: '2025-01-02T03:04:05Z' })
  // The Sentry client is not open yet, so this waits in `early` until `open` has run.
  receiver.take({
    error: new TypeError('no seat'),
    scope: { user: { id: '1001', username: '小雨' }, tags: { channel: 'official' } },
    device,
    breadcrumbs: client.crumbs,
  })
  await expect.poll(() => envelopes.length).toBe(1)
  // An envelope is made of lines: its header, the item's header, then the event itself at index 2.
  const event = JSON.parse(envelopes[0]!.split('\n')[2]!)
  expect(event).toMatchObject({
    environment: 'pro',
    release: '1.2.0',
    contexts: { device: { model: 'Pixel 7' }, os: { version: '14' } },
    user: { id: '1001', username: '小雨' },
    tags: { channel: 'official' },
    exception: { values: [{ type: 'TypeError', value: 'no seat', mechanism: { handled: false } }] },
    breadcrumbs: [{ message: '/room', category: 'route', level: 'debug', timestamp: 1735787045 }],
  })
  expect(event.exception.values[0].stacktrace.frames.length).toBeGreaterThan(0)
})
