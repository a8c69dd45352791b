/*
 * Drives DevToolsController against a test cloud with a signed-in account and the installed pages.
 * Links are judged by the parameters of the page they open, or by the addresses handed outside;
 * proxy settings by what a second controller reads back from the store.
 */
import { expect, test } from 'vitest'
import { installPages } from '../../../testing/installPages'
import { routeHistory } from '../../../testing/routeHistory'
import { startTestCloud } from '../../../testing/startTestCloud'
import { layers } from '../../core/layers'
import { clearStackTo } from '../../core/navigation'
import { provide } from '../../core/services'
import { JumpManager } from '../../web/JumpManager'
import { DevToolsController } from './DevToolsController'

/**
 * Addresses that JumpManager sends outside the app are collected in `outside` instead of being
 * opened. The stack starts with '/main', so a link that opens a page makes the history two long.
 */
async function openTools() {
  const cloud = await startTestCloud()
  await cloud.signIn()
  installPages()
  const outside: string[] = []
  provide('JumpManager', new JumpManager((url) => outside.push(url)))
  void clearStackTo('/main')
  return { ...cloud, outside, tools: new DevToolsController() }
}

// The cases cover a blank in a value, a name without a value, a nested address with its own '?'
// and '%20', and a path without a query.
test.each([
  ['chatDetails?userId=1&note=a b&c', { userId: '1', note: 'a b', c: '' }],
  ['pelmo://web?url=https://a.b/?x=1%20', { url: 'https://a.b/?x=1%20' }],
  ['/develop', {}],
])('a typed link arrives as it was meant: %s', async (typed, parameters) => {
  const { tools } = await openTools()
  tools.deepLink.value = typed
  tools.jumpToDeepLink()
  await expect.poll(() => routeHistory()).toHaveLength(2)
  expect(layers.peek().at(-1)!.parameters).toEqual(parameters)
})

test('a web address keeps its whole query, and other links go where they belong', async () => {
  const { tools, outside } = await openTools()
  tools.h5Url.value = 'a.b/?x=1&y=2'
  tools.jumpToH5()
  await expect.poll(() => routeHistory()).toHaveLength(2)
  expect(layers.peek().at(-1)!.parameters).toEqual({ url: 'http://a.b/?x=1&y=2' })
  expect(new DevToolsController().h5Url.peek()).toBe('http://a.b/?x=1&y=2')
  tools.deepLink.value = 'https://a.b/?x=1&y=2'
  tools.jumpToDeepLink()
  expect(outside).toEqual(['https://a.b/?x=1&y=2'])
})

// Both ends of the port range are tried. After a refused port nothing is saved, so
// toggleProxy(true) finds no proxy and leaves it off.
test.each([
  ['8888', '10.0.0.2:8888'],
  ['65535', '10.0.0.2:65535'],
  ['0', null],
  ['65536', null],
  ['8a', null],
])('a proxy with port %s is saved as %s and comes back', async (port, address) => {
  const { tools } = await openTools()
  tools.proxyHost.value = ' 10.0.0.2 '
  tools.proxyPort.value = port
  tools.saveProxySettings()
  tools.toggleProxy(true)
  const reopened = new DevToolsController()
  expect(reopened.proxyAddress.peek()).toBe(address)
  expect(reopened.isProxyOn.peek()).toBe(address !== null)
})
