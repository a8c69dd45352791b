/*
 * Tests when a load made by `upToDate` repeats itself, and which of its answers count. Time is
 * faked, so waits of seconds or an hour pass at once and promises settle in between. Most tests
 * get a counted load from `open`, then hide it, report a change or let time pass, and compare the
 * number of calls. Each ends with `dispose`, which has to stop all further loads.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { askAgain, reportNoAnswer, setServerProbe } from './reachability'
import { reactive } from './reactive'
import { openSeenWhile, tellChanged, upToDate } from './upToDate'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A load in a place that can be covered. */
function open(options?: Parameters<typeof upToDate>[1]) {
  const isSeen = reactive(true)
  const load = vi.fn(async () => {})
  // `upToDate` takes the current visibility when it is called, so it has to be called inside
  // `openSeenWhile`.
  const ask = openSeenWhile(isSeen, () => upToDate(load, options))
  const cover = async (ms: number) => {
    isSeen.value = false
    await vi.advanceTimersByTimeAsync(ms)
    isSeen.value = true
  }
  return { ask, load, isSeen, cover }
}

test('who comes back finds it asked anew, though not within two seconds of the last answer', async () => {
  const { ask, load, cover } = open()
  await cover(5000)
  expect(load).toHaveBeenCalledTimes(0) // nobody wanted it yet
  await ask()
  await cover(500)
  expect(load).toHaveBeenCalledTimes(1)
  // With the 500 ms away this makes two seconds since the answer, which is when the timer set by
  // `look` runs out.
  await vi.advanceTimersByTimeAsync(1500)
  expect(load).toHaveBeenCalledTimes(2)
  // Five seconds exceed the two, so it loads as soon as it is seen.
  await cover(5000)
  expect(load).toHaveBeenCalledTimes(3)
  ask.dispose()
  await cover(5000)
  expect(load).toHaveBeenCalledTimes(3)
})

test('an answer that was asked for before somebody left and came back is shown, and asked for anew', async () => {
  const { ask, load, cover } = open()
  load.mockImplementationOnce(() => new Promise((answer) => setTimeout(answer, 5000)))
  const first = ask()
  await cover(1000)
  expect(load).toHaveBeenCalledTimes(1)
  // The answer comes at 5000 ms. The repeat starts from a timer after it, or the first answer
  // would count as outdated and be dropped.
  await vi.advanceTimersByTimeAsync(4001)
  // The load answers with undefined, so null could only mean that the answer was dropped.
  expect(await first).not.toBeNull()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(load).toHaveBeenCalledTimes(2)
  ask.dispose()
})

test('what may have changed while it was being asked for is asked once more', async () => {
  const { ask, load } = open()
  load.mockImplementationOnce(() => new Promise((answer) => setTimeout(answer, 5000)))
  void ask()
  // The first question is still open, so this only leaves a doubt, which leads to a second load
  // after the answer.
  askAgain()
  await vi.advanceTimersByTimeAsync(5000)
  expect(load).toHaveBeenCalledTimes(1)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(load).toHaveBeenCalledTimes(2)
  ask.dispose()
})

test.each([
  { isCalm: false, seen: 2 },
  { isCalm: true, seen: 1 },
])(
  'what has changed is asked at once where one sees it, else when one comes back: $isCalm',
  async ({ isCalm, seen }) => {
    const { ask, load, isSeen } = open({ on: ['follows'], isCalm })
    await ask()
    tellChanged('blocks')
    tellChanged('follows')
    // Blocks are not in `on` and change nothing. Follows load at once, even right after an answer,
    // unless `isCalm` holds them back.
    expect(load).toHaveBeenCalledTimes(seen)
    isSeen.value = false
    tellChanged('follows')
    await vi.advanceTimersByTimeAsync(5000)
    expect(load).toHaveBeenCalledTimes(seen)
    isSeen.value = true
    // However many changes have gathered while it was hidden, they lead to a single load.
    expect(load).toHaveBeenCalledTimes(seen + 1)
    ask.dispose()
  },
)

test('what begins anew with each day is asked again when it stands open over midnight, wherever the server lives', async () => {
  vi.setSystemTime(new Date(2026, 4, 20, 22, 59))
  const { ask, load } = open({ isDaily: true })
  const other = open()
  await Promise.all([ask(), other.ask()])
  // It is now 22:59:50, so no new hour has begun.
  await vi.advanceTimersByTimeAsync(50_000)
  expect(load).toHaveBeenCalledTimes(1)
  // 23:00:10: the new hour has made the daily one load, and an hour later midnight does so again.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(load).toHaveBeenCalledTimes(2)
  await vi.advanceTimersByTimeAsync(3_600_000)
  expect(load).toHaveBeenCalledTimes(3)
  expect(other.load).toHaveBeenCalledTimes(1)
  for (const one of [ask, other.ask]) one.dispose()
  // A timer left over here would mean that `dispose` had not stopped the hourly clock.
  expect(vi.getTimerCount()).toBe(0)
})

test('what got no answer is asked again once the server gives one, once', async () => {
  const { ask, load } = open()
  // Steers both the probe and the load, so the server seems to come back for both at the same
  // moment.
  let isUp = false
  setServerProbe(async () => isUp)
  load.mockImplementation(async () => {
    if (!isUp) reportNoAnswer()
  })
  await ask()
  await vi.advanceTimersByTimeAsync(5000)
  expect(load).toHaveBeenCalledTimes(1)
  isUp = true
  await vi.advanceTimersByTimeAsync(5000)
  expect(load).toHaveBeenCalledTimes(2)
  ask.dispose()
})

test('only the newest answer is shown, and none once the page has closed', async () => {
  // Keeps the means to answer each call, so that the test can answer them out of order.
  const answers: ((answer: string) => void)[] = []
  const shown: string[] = []
  const ask = upToDate(() => new Promise<string>((answer) => answers.push(answer)), { show: (one) => shown.push(one) })
  const loads = [ask(), ask(), ask()]
  // Three calls are open and only the third is the newest, so the other two give null, whether
  // they are answered before it or after.
  answers[1]!('older')
  answers[2]!('newest')
  answers[0]!('oldest')
  expect(await Promise.all(loads)).toEqual([null, null, 'newest'])
  const late = ask()
  // The fourth call is the newest, yet its answer is dropped because the load has ended by then.
  ask.dispose()
  answers[3]!('late')
  expect([await late, shown]).toEqual([null, ['newest']])
})
