/*
 * Checks that `getId` of BrowserDevice gives 16 digits for its 8 bytes even when storing fails,
 * and repeats itself once storing works.
 */
import { expect, test, vi } from 'vitest'
import { fakeLocalStorage } from '../../testing/fakeLocalStorage'
import { BrowserDevice } from './device'

test('a device keeps its id, and has one on a full disk, too', async () => {
  let isFull = true
  vi.stubGlobal(
    'localStorage',
    fakeLocalStorage(() => isFull),
  )
  const device = new BrowserDevice()
  expect(await device.getId()).toMatch(/^[0-9a-f]{16}$/)
  isFull = false
  expect(await device.getId()).toBe(await device.getId())
})
