/*
 * Runs an AudioRecorder against a microphone, a permission question and a file store that live in
 * memory, and checks what it returns, what its listeners hear and how many recordings stay open.
 * Each test gets its own set from `setUp`. The permission stays unanswered until the test calls
 * `answer.allow`, so a test can act while a start is still pending. The clock is fake, which makes
 * durations and file names exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MemoryFiles } from '../../testing/MemoryFiles'
import { AudioRecorder, type RecordingResult } from './AudioRecorder'

beforeEach(() => void vi.useFakeTimers({ now: 1_700_000_000_000 }))
afterEach(() => void vi.useRealTimers())

/** A recorder whose person answers when the test says so, and whose microphone hears `content`. */
function setUp({ content = 'voice', isMuted = false } = {}) {
  const files = new MemoryFiles()
  // Does nothing until the recorder asks. Each request then puts its own settle function here, so
  // a test that must answer an earlier request has to keep that function first.
  const answer = { allow: (_: boolean) => {} }
  // `now` falls again when a recording is stopped, `ever` does not: 0 and 1 mean opened once and
  // closed.
  const opened = { now: 0, ever: 0 }
  const microphone = {
    isMuted,
    async record() {
      opened.now++
      opened.ever++
      const stop = async () => {
        opened.now--
        return new Blob([content])
      }
      return { size: content.length, stop }
    },
  }
  const mayRecord = () => new Promise<boolean>((settle) => Object.assign(answer, { allow: settle }))
  const recorder = new AudioRecorder(microphone, mayRecord, files)
  const states: string[] = []
  const results: RecordingResult[] = []
  recorder.listeners = {
    onState: (state, error) => states.push(error ? `${state}: ${error}` : state),
    onCompleted: (result) => results.push(result),
  }
  const startAllowed = () => {
    // `start` asks for permission before it first waits, so `answer.allow` already belongs to this
    // request on the next line.
    const started = recorder.start()
    answer.allow(true)
    return started
  }
  return { recorder, files, answer, opened, states, results, startAllowed }
}

test('a recording keeps its file, named by its start', async () => {
  const { recorder, files, opened, states, results, startAllowed } = setUp()
  expect(await startAllowed()).toBeNull()
  await vi.advanceTimersByTimeAsync(2500)
  const result = await recorder.stop()
  expect(result).toMatchObject({
    filePath: '/tmp/audio_record_1700000000000.aac',
    errorMessage: null,
    durationMs: 2500,
  })
  expect(await (await files.read(result.filePath!))!.content.text()).toBe('voice')
  // The return to 'idle' is set without telling the listeners, so they hear 'stopped' last.
  expect([states, results, opened.now, recorder.state]).toEqual([['recording', 'stopped'], [result], 0, 'idle'])
})

test('at its limit it ends by itself, once, though the person stops it at the same moment', async () => {
  const { recorder, results, startAllowed } = setUp()
  recorder.maxSeconds = 60
  await startAllowed()
  // Advances without awaiting: the tick at 60,000 ms has called `stop`, but nothing is saved yet.
  // The call below therefore finds the recording taken and waits for the same `ending`.
  vi.advanceTimersByTime(60_000)
  const asked = await recorder.stop()
  expect(results).toEqual([asked])
  expect(asked.durationMs).toBe(60_000)
  expect(await recorder.stop()).toEqual({ filePath: null, errorMessage: '当前不在录制状态', durationMs: 0 })
})

test('two quick starts make one recording', async () => {
  const { recorder, opened, answer } = setUp()
  const first = recorder.start()
  expect(await recorder.start()).toBe('录制已在进行中')
  answer.allow(true)
  expect(await first).toBeNull()
  // The first refusal came from the pending start, this one from the state 'recording'.
  expect(await recorder.start()).toBe('录制已在进行中')
  expect(opened.ever).toBe(1)
  await recorder.cancel()
})

test.each(['stop', 'cancel', 'dispose'] as const)('%s before the microphone is open leaves it closed', async (end) => {
  const { recorder, opened, answer } = setUp()
  const started = recorder.start()
  const ended = recorder[end]()
  answer.allow(true)
  await started
  await ended
  // `dispose` gives back no promise, so its `cancel` gets time to finish here.
  await vi.advanceTimersByTimeAsync(1000)
  expect([opened.now, recorder.state, recorder.isBusy]).toEqual([0, 'idle', false])
})

test('a page that still asks for the microphone when it is covered does not hold up the next one', async () => {
  const { recorder, opened, answer, startAllowed } = setUp()
  const first = recorder.start()
  const allowFirst = answer.allow
  void recorder.interrupt()
  expect(await startAllowed()).toBeNull()
  // The late yes meets a newer `attempt`, so `begin` returns before it opens the microphone and
  // `ever` stays 1.
  allowFirst(true)
  expect(await first).toBe('当前不在录制状态')
  expect([opened.now, opened.ever, recorder.state]).toEqual([1, 1, 'recording'])
  await recorder.cancel()
})

test('a cancelled recording leaves no file', async () => {
  const { recorder, files, states, results, startAllowed } = setUp()
  await startAllowed()
  await recorder.cancel()
  expect([await files.list('/tmp'), results, states]).toEqual([[], [], ['recording', 'stopped']])
})

test('who says no reads why, and may try again', async () => {
  const { recorder, states, answer, startAllowed } = setUp()
  const refused = recorder.start()
  answer.allow(false)
  expect(await refused).toBe('麦克风权限被拒绝')
  // The state stays 'error', which does not count as busy, so the next start goes ahead.
  expect(states).toEqual(['error: 麦克风权限被拒绝'])
  expect(await startAllowed()).toBeNull()
  await recorder.cancel()
})

test('nobody is recorded while they keep quiet in a room', async () => {
  const { opened, states, startAllowed } = setUp({ isMuted: true })
  expect(await startAllowed()).toBe('当前房间闭麦中，请先取消闭麦后操作')
  // Being muted is reported by the return value alone; no state changes.
  expect([opened.ever, states]).toEqual([0, []])
})

test('a microphone that heard nothing is said to have', async () => {
  const { recorder, startAllowed } = setUp({ content: '' })
  await startAllowed()
  expect(await recorder.stop()).toMatchObject({ errorMessage: '录制文件无效' })
})
