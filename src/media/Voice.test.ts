/*
 * Opens several `Voice` pages on one shared player and one shared recorder, and checks who hears
 * what when they take these over from each other. The player's clips are fakes kept in `clips` in
 * the order they were opened, and a test plays the browser's part by calling `tell` on one of
 * them. Each page collects its state changes in `heard`. After each test all pages are closed, and
 * no controller may be left open.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { MemoryFiles } from '../../testing/MemoryFiles'
import { Controller } from '../core/Controller'
import type { Clip, ClipEvent } from '../platform/BrowserClip'
import { AudioPlayerManager } from './AudioPlayerManager'
import { AudioRecorder } from './AudioRecorder'
import { Voice } from './Voice'

/**
 * A clip without sound. The address decides how loading goes: it hangs, comes slowly, fails or
 * succeeds at once.
 */
class FakeClip implements Clip {
  isPlaying = false
  values: Record<string, unknown> = {}
  constructor(readonly tell: (event: ClipEvent) => void) {}

  load = async (content: Blob | string, noteSign: () => void) => {
    if (content === 'http://silent') await new Promise(() => {})
    // Four pieces, 10 seconds apart, take 40 seconds. That is longer than the player's patience of
    // 15 seconds, but no single gap is.
    for (let piece = 0; content === 'http://slow' && piece < 4; piece++) {
      await new Promise((come) => setTimeout(come, 10_000))
      noteSign()
    }
    return content !== 'http://broken'
  }
  async start() {
    this.isPlaying = true
    // Told before `start` settles, as the player takes its 'playing' state from this event and not
    // from the result.
    this.tell({ is: 'playing' })
    return true
  }
  pause() {
    this.isPlaying = false
    this.tell({ is: 'paused' })
  }
  set(values: object) {
    Object.assign(this.values, values)
  }
  /**
   * Tells nothing: the player sets its own state when it lets go of a clip.
   */
  release() {
    this.isPlaying = false
  }
}

let clips: FakeClip[]
let player: AudioPlayerManager
let recorder: AudioRecorder
let pages: Voice[]

beforeEach(() => {
  clips = []
  pages = []
  const files = new MemoryFiles()
  player = new AudioPlayerManager((tell) => {
    clips.push(new FakeClip(tell))
    return clips.at(-1)!
  }, files)
  const stop = async () => new Blob(['voice'])
  recorder = new AudioRecorder({ isMuted: false, record: async () => ({ size: 5, stop }) }, async () => true, files)
})
afterEach(() => {
  // Some tests have closed their page already, so a second `dispose` must do no harm.
  for (const page of pages) page.dispose()
  expect(Controller.open).toBe(0)
})

function openPage(onState?: (state: string) => void) {
  const heard: string[] = []
  const hear = (state: string, reason: string | null) => {
    heard.push(reason ? `${state}: ${reason}` : state)
    onState?.(state)
  }
  // Passing the recorder and player in keeps the app-wide ones from being created.
  const voice = new Voice({ player: { onState: hear } }, recorder, player)
  pages.push(voice)
  return { voice, heard }
}

test('a clip on the next page silences the first, and its end is heard there alone', async () => {
  const [below, above] = [openPage(), openPage()]
  await below.voice.toggle('http://one')
  clips[0]!.tell({ is: 'progress', positionMs: 700, durationMs: 2000 })
  expect([below.voice.playerState.value, below.voice.positionMs.value]).toEqual(['playing', 700])
  // The player tells the old page 'idle' and a progress of 0 before the new page's listeners
  // replace its own.
  await above.voice.toggle('http://two')
  expect([below.voice.playerState.value, below.voice.positionMs.value]).toEqual(['idle', 0])
  expect(clips.map((clip) => clip.isPlaying)).toEqual([false, true])
  // Emptied in place, because `hear` goes on pushing into these same arrays.
  above.heard.length = below.heard.length = 0
  clips[0]!.tell({ is: 'ended' })
  clips[1]!.tell({ is: 'ended' })
  expect([below.heard, above.heard]).toEqual([[], ['stopped', 'idle']])
})

test('a page that closes ends its own clip and no other', async () => {
  const [below, above] = [openPage(), openPage()]
  await below.voice.play('http://one')
  await above.voice.play('http://two')
  below.voice.dispose()
  expect(clips[1]!.isPlaying).toBe(true)
  above.voice.dispose()
  expect(clips[1]!.isPlaying).toBe(false)
})

test('one button plays, pauses, goes on, and plays another clip from its start', async () => {
  const { voice } = openPage()
  await voice.toggle('http://one')
  await voice.toggle('http://one')
  expect(voice.playerState.value).toBe('paused')
  await voice.toggle('http://one')
  // Still one clip: going on starts the paused one again and opens no other.
  expect([clips.length, clips[0]!.isPlaying]).toEqual([1, true])
  await voice.toggle('http://two')
  expect([clips.length, clips[0]!.isPlaying, clips[1]!.isPlaying]).toEqual([2, false, true])
})

test('what cannot be played says why, and leaves the button free', async () => {
  const { voice, heard } = openPage()
  // A source that begins with a slash is read from the file store. The missing file fails before
  // the clip is asked to load.
  expect(await voice.toggle('/tmp/gone.aac')).toBe(false)
  expect(heard).toEqual(['loading', 'error: loadFailed', 'idle'])
  expect(await voice.toggle('http://broken')).toBe(false)
  await voice.toggle('http://one')
  heard.length = 0
  // The two failed attempts opened clips as well, so the one that plays is the last and not the
  // first.
  clips.at(-1)!.tell({ is: 'failed', reason: 'networkError' })
  expect(heard).toEqual(['error: networkError', 'idle'])
})

test('a clip whose server never answers fails after a while, and the next tap stops it before; a slow one comes', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const { voice, heard } = openPage()
  void voice.toggle('http://silent')
  // A tap while the clip is 'loading' stops it. The first toggle is not awaited, since its load
  // never settles.
  await voice.toggle('http://silent')
  expect(heard).toEqual(['loading', 'idle'])
  void voice.toggle('http://silent')
  // The stopped clip's watch may run out now too, but it ends nothing, as its clip is no longer
  // the player's.
  await vi.advanceTimersByTimeAsync(15_000)
  expect(heard.slice(-3)).toEqual(['loading', 'error: networkError', 'idle'])
  void voice.toggle('http://slow')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(heard.slice(-2)).toEqual(['loading', 'playing'])
})

test('the end of a clip may begin the next one', async () => {
  const { voice, heard } = openPage(
    (state) => state === 'stopped' && clips.length === 1 && void voice.play('http://two'),
  )
  await voice.play('http://one')
  // The player releases the clip before it tells 'stopped', so the listener can start the next one
  // right there. `end` then sees a new clip and leaves out its own 'idle', which would otherwise
  // follow 'loading'.
  clips[0]!.tell({ is: 'ended' })
  await new Promise((done) => setTimeout(done))
  expect(clips[1]!.isPlaying).toBe(true)
  expect(heard.slice(-2)).toEqual(['loading', 'playing'])
})

test('of two clips asked for at once the last one plays', async () => {
  const { voice } = openPage()
  // The second call replaces the first clip while it loads, so the first `play` gives false and
  // never starts it.
  expect(await Promise.all([voice.play('http://one'), voice.play('http://two')])).toEqual([false, true])
  expect(clips.map((clip) => clip.isPlaying)).toEqual([false, true])
})

test.each([
  [
    { speed: 5, volume: 150.7 },
    { speed: 4, volume: 100 },
  ],
  [
    { speed: 0.1, volume: 42.9 },
    { speed: 0.3, volume: 42 },
  ],
  [
    { loop: true, volume: -3 },
    { loop: true, speed: 1, volume: 0 },
  ],
])('%o is played as %o', async (options, played) => {
  const { voice } = openPage()
  expect(await voice.play('http://one', { ...options, autoPlay: false })).toBe(true)
  expect(clips[0]!.values).toMatchObject(played)
  expect(clips[0]!.isPlaying).toBe(false)
})

test('recording silences the player; leaving the page ends the recording', async () => {
  const { voice } = openPage()
  await voice.play('http://one')
  expect(await voice.record()).toBeNull()
  expect([clips[0]!.isPlaying, voice.isRecording.value]).toEqual([false, true])
  voice.dispose()
  // Closing the page cancels the recording without waiting, so the cancel gets a turn to finish.
  await new Promise((done) => setTimeout(done))
  expect(recorder.isBusy).toBe(false)
})
