/*
 * Lets two `BrowserPush` objects play two tabs that share one stubbed `document`. Only `other` is
 * registered, so only it can answer when `hidden` asks who is in front.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { BrowserPush, type PushNotice } from './push'

const notice: PushNotice = { title: '小梅', body: '在吗', icon: '', name: 'c2c_5001', ext: '' }

test('a tab out of sight notifies of a message, unless another tab of the app is in front', async () => {
  const shown: string[] = []
  class Shown {
    static permission = 'granted'
    constructor(title: string) {
      shown.push(title)
    }
  }
  const page = { hidden: true }
  vi.stubGlobal('document', page)
  vi.stubGlobal('Notification', Shown)
  onTestFinished(() => void vi.unstubAllGlobals())
  const [hidden, other] = [new BrowserPush(), new BrowserPush()]
  onTestFinished(other.register(() => {}))
  await hidden.show(notice)
  expect(shown).toEqual(['小梅'])
  const showing = hidden.show(notice)
  // `show` has read `document.hidden` before its first pause, so the change comes too late to stop
  // it there and only shows in the answer of `other`.
  page.hidden = false // only the other one looks again
  await showing
  expect(shown).toEqual(['小梅'])
})
