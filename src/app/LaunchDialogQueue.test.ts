import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { Controller } from '../core/Controller'
import { clearStackTo, goBack, installRoutes, navigateTo } from '../core/navigation'
import { atHand, plainScreen } from '../core/Slot'
import { findOrNull, provide } from '../core/services'
import { JumpManager } from '../web/JumpManager'
import { type LaunchDialog, LaunchDialogQueue } from './LaunchDialogQueue'

const page = { load: atHand(plainScreen(() => null as never)) }

beforeEach(() => {
  vi.useFakeTimers()
  installRoutes({ '/main': page, '/chatDetails': page, '/login': page })
  void clearStackTo('/main' as never)
})

/** Dialogs that note when they come; each stays until it is closed here. */
function startQueue(...dialogs: Partial<LaunchDialog>[]) {
  const shown: string[] = []
  const closes: (() => void)[] = []
  const show = (id: string) => () => {
    shown.push(id)
    return new Promise<void>((close) => closes.push(close))
  }
  // Ids count places from 1, including dialogs that never show. `dialog` is spread last, so that a
  // test can replace `prepare`.
  const queue = new LaunchDialogQueue(
    dialogs.map((dialog, at) => ({ id: String(at + 1), prepare: async () => show(String(at + 1)), ...dialog })),
  )
  onTestFinished(() => queue.dispose())
  void queue.start()
  // Closes the dialog opened last, and throws if none is open.
  return { queue, shown, closeDialog: () => closes.pop()!() }
}

test('dialogs come one after another, 600 ms apart', async () => {
  const { shown, closeDialog } = startQueue({}, {}, {})
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown).toEqual(['1'])
  closeDialog()
  await vi.advanceTimersByTimeAsync(599)
  expect(shown).toEqual(['1'])
  await vi.advanceTimersByTimeAsync(1)
  expect(shown).toEqual(['1', '2'])
})

// The first two drop out during `prepare` and cost no pause, so 3 shows at once. 4 fails only
// while showing and is followed by the usual pause: 600 ms after 3 closes and 600 after 4 fails
// make the 1200 until 5.
test('one that is not due, or fails, does not keep the next ones back', async () => {
  const fail = () => Promise.reject(new Error('no answer'))
  const { queue, shown, closeDialog } = startQueue(
    { prepare: async () => null },
    { prepare: fail },
    {},
    { prepare: async () => fail },
    {},
  )
  await vi.advanceTimersByTimeAsync(1200)
  expect(shown).toEqual(['3'])
  closeDialog()
  await vi.advanceTimersByTimeAsync(1200)
  expect(shown).toEqual(['3', '5'])
  expect(queue.isRunning).toBe(true)
  closeDialog()
  await vi.advanceTimersByTimeAsync(600)
  expect(queue.isRunning).toBe(false)
})

// `hint` joins a running queue and simply waits in line. `later` comes to an idle one, which
// counts as running again at once, pauses, finds another page on top and waits for a route change.
// Both `show` functions return no promise, so the queue does not wait for them to close.
test('what else wants to be seen comes when the dialogs have gone, and waits for its turn later as well', async () => {
  const { queue, shown, closeDialog } = startQueue({})
  queue.add('hint', () => shown.push('hint'))
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown).toEqual(['1'])
  closeDialog()
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown).toEqual(['1', 'hint'])
  void navigateTo('/chatDetails')
  queue.add('later', () => shown.push('later'))
  await vi.advanceTimersByTimeAsync(5000)
  expect(queue.isRunning).toBe(true)
  goBack()
  await vi.advanceTimersByTimeAsync(600)
  expect(shown).toEqual(['1', 'hint', 'later'])
})

test('what a link opens comes first, however long it takes', async () => {
  const jumps = new JumpManager()
  onTestFinished(provide('JumpManager', jumps))
  const { shown } = startQueue({})
  // Replaced before `handleLink` is even called, since a promise runs its executor at once.
  let arrive = () => {}
  void jumps.handleLink(
    '',
    new Promise<void>((go) => (arrive = go)).then(() => void navigateTo('/chatDetails')),
  )
  // Two things hold the dialog back in turn: first the link that has not opened yet, then the page
  // that it opened.
  await vi.advanceTimersByTimeAsync(5000)
  arrive()
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown).toEqual([])
  goBack()
  await vi.advanceTimersByTimeAsync(600)
  expect(shown).toEqual(['1'])
})

test('nothing appears over another page; back on the main page the next dialog comes, once', async () => {
  void navigateTo('/chatDetails')
  const { shown } = startQueue({})
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown).toEqual([])
  goBack()
  // The return wakes the queue, but it pauses 600 ms and looks again before it shows anything. By
  // then the main page is covered, so it waits for the next route change.
  void navigateTo('/chatDetails') // the main page was in view for no time at all
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown).toEqual([])
  goBack()
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown).toEqual(['1'])
})

test('a queue that ends while it waits shows nothing more and holds nobody back', async () => {
  // Read before the queue exists, so that the last line can tell that nothing of it is left open.
  const open = Controller.open
  void navigateTo('/chatDetails')
  const { queue, shown } = startQueue({})
  // Lets the `prepare` promises settle, so that the queue is already waiting for a route when it
  // is disposed.
  await vi.advanceTimersByTimeAsync(0)
  queue.dispose()
  goBack()
  await vi.advanceTimersByTimeAsync(5000)
  expect(shown).toEqual([])
  expect(findOrNull('LaunchDialogQueue')).toBeNull()
  expect(Controller.open).toBe(open)
})
