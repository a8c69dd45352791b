/*
 * Checks how a slot gets from loading or failure to a screen: by a retry, by itself once the
 * server can be reached, or by code that arrives late. Slots made with `atHand` are filled within
 * the constructor, while the others run through `fetch` and its patience of ten seconds. The
 * probe, the reload function and `cutAt` are shared by the whole module, so what one test sets is
 * still there for the next.
 */
import { expect, test, vi } from 'vitest'
import { speedUpTime } from '../../testing/speedUpTime'
import { Controller } from './Controller'
import { OneShot } from './OneShot'
import { cutAt, setServerProbe } from './reachability'
import { reactive } from './reactive'
import { atHand, Slot, screen, setReload } from './Slot'

class Part extends Controller {}

test('what cannot be drawn is opened anew when somebody tries again, and hears again that it is in view', async () => {
  const opened: Part[] = []
  // `push` returns the new length, so one less is the index of the part just added.
  const open = () => opened[opened.push(new Part()) - 1]!
  const slot = new Slot(atHand(screen(open, () => null as never)), undefined)
  const greeted: Part[] = []
  slot.whenReady((part) => greeted.push(part))
  // The slot was ready, so its retry disposes the first part and opens another.
  slot.fail(new Error('no such month'))
  const failed = slot.content.value
  if (failed.at !== 'failed') throw new Error(failed.at)
  failed.retry()
  expect(await slot.ready).toBe(opened[1])
  // `greeted` equals `opened`: the callback given once has heard of both parts, in order.
  expect([greeted, opened.map((part) => part.isClosed)]).toEqual([opened, [true, false]])
  slot.dispose()
  expect(opened[1]!.isClosed).toBe(true)
})

test('a screen that cannot even be opened takes nobody with it', () => {
  let isBroken = true
  const open = () => {
    if (isBroken) throw new Error('nobody provides it')
    return new Part()
  }
  const slot = new Slot(atHand(screen(open, () => null as never)), undefined)
  const failed = slot.content.value
  isBroken = false
  // The screen is in the cache already, so the retry fills the slot at once and nothing needs
  // awaiting.
  if (failed.at === 'failed') failed.retry()
  expect(slot.content.value.at).toBe('ready')
  slot.dispose()
})

const part = screen(
  () => new Part(),
  () => null as never,
)

test('code that fails without a network comes by itself once there is one', async () => {
  let isCut = true
  setServerProbe(async () => !isCut)
  const slot = new Slot(async () => {
    if (isCut) throw new TypeError('Failed to fetch')
    return { default: part }
  }, undefined)
  await expect.poll(() => slot.content.value.at).toBe('failed')
  isCut = false
  // Nobody calls `retry` here: the slot has to notice by itself that the probe succeeds.
  expect(await slot.ready).toBeInstanceOf(Part)
  slot.dispose()
})

test('code that takes long holds up nobody, and shows once it comes', async () => {
  speedUpTime()
  const arrival = new OneShot<{ default: typeof part }>()
  const slot = new Slot(() => arrival.done, undefined)
  // The promise is still pending, so this failure comes from the patience timer and not from an
  // error.
  await expect.poll(() => slot.content.value.at).toBe('failed')
  arrival.complete({ default: part })
  expect(await slot.ready).toBeInstanceOf(Part)
  expect(slot.content.value.at).toBe('ready')
  slot.dispose()
})

test('code that is slow is waited for, however often somebody tries again; after a cut the app is loaded anew, once', async () => {
  speedUpTime()
  // False means that the app goes on without being loaded anew.
  const reload = vi.fn(async () => false)
  setReload(reload)
  const arrival = new OneShot<{ default: typeof part }>()
  const isSeen = reactive(true)
  const slot = new Slot(() => arrival.done, undefined, isSeen)
  const tryAgain = async () => {
    await expect.poll(() => slot.content.value.at).toBe('failed')
    const failed = slot.content.value
    if (failed.at === 'failed') failed.retry()
  }
  await tryAgain()
  await tryAgain()
  // A second try only watches for lost code, and no cut has been noted yet.
  expect(reload).not.toHaveBeenCalled()
  cutAt.value = performance.now()
  // The watcher reacts as soon as `cutAt` is set, without waiting for a further try.
  expect(reload).toHaveBeenCalledOnce()
  cutAt.value = performance.now() + 1
  expect(reload).toHaveBeenCalledOnce() // who would rather write on is not asked at each cut
  await tryAgain()
  // The new try sets up a new watcher. The code already counts as lost, so it asks for a reload
  // again.
  expect(reload).toHaveBeenCalledTimes(2)
  isSeen.value = false
  await tryAgain()
  expect(reload).toHaveBeenCalledTimes(2) // they do something else by now
  // Even after all these tries, the first load to arrive still fills the slot.
  arrival.complete({ default: part })
  await slot.ready
  slot.dispose()
})
