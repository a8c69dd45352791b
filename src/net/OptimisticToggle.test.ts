/*
 * Drives one like button with fake timers and a server that answers on command, to check what is
 * shown against what is sent. A tap changes the view at once, waits for the quiet time, then goes
 * out; the answer either becomes the confirmed state or takes the tap back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextMoment } from '../core/serverValue'
import { ApiResponse } from './ApiResponse'
import { OptimisticToggles } from './OptimisticToggle'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const TAKEN = ApiResponse.success(null)
const REFUSED = new ApiResponse<null>({ status: 'error' })

/** A heart that five have lit, and a server that answers when the test says so. */
function start() {
  const sent: boolean[] = []
  const answers: ApiResponse<null>[] = []
  // Holds the resolver of the request sent last, so a test must let a request go out before it
  // answers.
  let answer = (_: ApiResponse<null>) => {}
  const hearts = new OptimisticToggles({
    send: (_, isOn) => {
      sent.push(isOn)
      return new Promise((done) => (answer = done))
    },
    onAnswer: (given) => answers.push(given as ApiResponse<null>),
  })
  const heart = hearts.of(1, { isOn: false, count: 5 })
  return {
    hearts,
    heart,
    sent,
    answers,
    shown: () => [heart.isOn, heart.count],
    // Exactly the quiet time of the toggles, so a waiting tap is sent at its end.
    rest: () => vi.advanceTimersByTimeAsync(600),
    answer: async (given: ApiResponse<null>) => {
      answer(given)
      // Moves no time, but lets the code that awaits the answer run on before the test looks.
      await vi.advanceTimersByTimeAsync(0)
    },
  }
}

test('each tap shows at once, and only what is wanted in the end goes out', async () => {
  const { heart, sent, rest } = start()
  const counts = [1, 2, 3].map(() => {
    heart.toggle()
    return heart.count
  })
  // Counted from the confirmed 5 at every tap, not from the last view: on is 6, off is 5, on is 6
  // again.
  expect(counts).toEqual([6, 5, 6])
  expect(sent).toEqual([])
  await rest()
  expect(sent).toEqual([true])
})

test('a tap while a request is on its way goes out after it', async () => {
  const { heart, sent, shown, rest, answer } = start()
  heart.toggle()
  await rest()
  heart.toggle()
  await rest()
  // The second timer has fired, but `sendWanted` returns while a request is running. Settling that
  // one calls it again.
  expect(sent).toEqual([true])
  await answer(TAKEN)
  expect(sent).toEqual([true, false])
  await answer(TAKEN)
  expect(shown()).toEqual([false, 5])
})

test('a refusal goes back to what the server last confirmed, not to the last tap', async () => {
  const { heart, answers, shown, rest, answer } = start()
  heart.toggle()
  await rest()
  await answer(TAKEN)
  heart.toggle()
  await rest()
  await answer(REFUSED)
  // The first answer confirmed on with 6. The refused tap only clears what was wanted, so that
  // state shows again.
  expect(shown()).toEqual([true, 6])
  expect(answers).toEqual([TAKEN, REFUSED])
})

test('a tap stands over all news that is older than its answer', async () => {
  const { hearts, heart, shown, rest, answer } = start()
  const askedAt = nextMoment()
  heart.toggle()
  // The tap still counts; the others are counted anew.
  hearts.take(1, { data: { isOn: false, count: 9 }, askedAt })
  expect(shown()).toEqual([true, 10])
  await rest()
  await answer(TAKEN)
  hearts.take(1, { data: { isOn: false, count: 9 }, askedAt })
  // The answer made on with 10 the confirmed state, and news asked for before the tap may not
  // replace it.
  expect(shown()).toEqual([true, 10])
  hearts.take(1, { data: { isOn: false, count: 2 }, askedAt: nextMoment() })
  expect(shown()).toEqual([false, 2])
})

test('after the login has ended nothing goes out, and nobody hears of what was on its way', async () => {
  const { hearts, heart, sent, answers, rest, answer } = start()
  heart.toggle()
  await rest()
  // This tap is still waiting for its quiet time when the login ends, so it must never be sent.
  hearts.of(2, { isOn: false, count: 0 }).toggle()
  hearts.dispose()
  await answer(REFUSED)
  await rest()
  expect([sent, answers]).toEqual([[true], []])
})
