/*
 * Drives a `VoiceInput` as the button does, by `press`, `move` and `release`, and checks its state
 * and the lengths that were sent. The recorder and player are real, but microphone, files and
 * clock are replaced, so a minute passes at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MemoryFiles } from '../../../testing/MemoryFiles'
import { type Reactive, reactive } from '../../core/reactive'
import { openSeenWhile } from '../../core/upToDate'
import { AudioPlayerManager } from '../../media/AudioPlayerManager'
import { AudioRecorder } from '../../media/AudioRecorder'
import { Voice, type VoiceOptions } from '../../media/Voice'
import { permissions } from '../../platform/permissions'
import { VoiceInput } from './VoiceInput'

/**
 * Made anew for each test. `unplug` is set only when recording starts, so a test has to press
 * before it calls it.
 */
let input: VoiceInput
let sent: number[]
let unplug: () => void
let isSeen: Reactive<boolean>

beforeEach(() => {
  vi.useFakeTimers({ now: 1_700_000_000_000 })
  vi.spyOn(permissions, 'status').mockResolvedValue('granted')
  const files = new MemoryFiles()
  const record = async (onLost: () => void) => {
    unplug = onLost
    return { size: 5, stop: async () => new Blob(['voice']) }
  }
  const recorder = new AudioRecorder({ isMuted: false, record }, async () => true, files)
  const player = new AudioPlayerManager(undefined, files)
  sent = []
  isSeen = reactive(true)
  const open = (options: VoiceOptions) => new Voice(options, recorder, player)
  input = openSeenWhile(isSeen, () => new VoiceInput((_, seconds) => sent.push(seconds), open))
  // `press` does nothing in the initial `idle`.
  input.state.value = 'ready'
})
afterEach(() => {
  input.dispose()
  vi.useRealTimers()
})

type Hand = 'stays' | 'slides away' | 'comes back'

// Whole seconds are sent, rounded down: 1200 ms gives 1, while 900 ms gives 0 and is dropped.
test.each<[string, number, Hand, number[]]>([
  ['too short', 900, 'stays', []],
  ['long enough', 1200, 'stays', [1]],
  ['taken back', 5000, 'slides away', []],
  ['taken back, and then wanted', 5000, 'comes back', [5]],
  ['as long as it can be', 61_000, 'stays', [60]],
  ['taken back until its time was over', 61_000, 'slides away', []],
])('a voice that is %s', async (_, ms, hand, expected) => {
  await input.press()
  expect(input.state.value).toBe('recording')
  if (hand !== 'stays') input.move(false)
  if (hand === 'comes back') input.move(true)
  await vi.advanceTimersByTimeAsync(ms)
  // After 61 seconds the recording has already ended by itself at 60, and this finds nothing left
  // to end.
  input.release()
  // Finishing a recording is asynchronous; the result needs a moment to come in.
  await vi.advanceTimersByTimeAsync(100)
  expect([input.state.value, sent]).toEqual(['ready', expected])
})

test('a finger that has gone before the microphone is open leaves nothing behind', async () => {
  const pressed = input.press()
  // Comes while `press` still waits for the permission, so `press` finds itself outdated and does
  // not start to record.
  input.release()
  await pressed
  await vi.advanceTimersByTimeAsync(5000)
  expect([input.state.value, sent]).toEqual(['ready', []])
})

test.each<[Hand, number[]]>([
  ['stays', [2]],
  ['slides away', []],
])('whose microphone is unplugged sends what it has heard, if the finger %s', async (hand, expected) => {
  await input.press()
  await vi.advanceTimersByTimeAsync(2300)
  unplug()
  await vi.advanceTimersByTimeAsync(3000)
  // The finger is still down, so the result is kept and not sent. The 3 seconds after the
  // unplugging do not count: 2300 ms stay 2 seconds.
  expect([input.state.value, input.seconds.value, sent]).toEqual(['recording', 2, []])
  if (hand === 'slides away') input.move(false)
  input.release()
  // No time has to pass here, as `release` sends the kept result directly.
  expect([input.state.value, sent]).toEqual(['ready', expected])
})

test('a microphone that is unplugged as the finger lifts leaves the button free', async () => {
  await input.press()
  await vi.advanceTimersByTimeAsync(2300)
  unplug()
  // The finger is up before the result is there, so it is sent on arrival instead of being kept
  // for a release that has already been.
  input.release()
  await vi.advanceTimersByTimeAsync(100)
  expect([input.state.value, sent]).toEqual(['ready', [2]])
})

test('a voice that another page covers is not sent', async () => {
  await input.press()
  await vi.advanceTimersByTimeAsync(5000)
  // Covering the page discards the recording at once, and the release after it has nothing to
  // send.
  isSeen.value = false
  input.release()
  await vi.advanceTimersByTimeAsync(100)
  expect([input.state.value, sent]).toEqual(['ready', []])
})
