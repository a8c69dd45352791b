/*
 * Drives `GiftEffectPlayer` with fake files and a fake view, so that a test decides when a video
 * comes and when it ends. The tests follow the queue through its turns: waiting without a view,
 * playing, being overtaken, failing, and running into the time limit. Those about the limit use
 * fake timers and move the clock by hand.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { OneShot } from '../../core/OneShot'
import { EffectInfoModel } from '../../models/gift'
import type { EffectPlayer } from '../../platform/effects/EffectPlayer'
import { GiftEffectPlayer } from './GiftEffectPlayer'

/**
 * `gone` can be queued like the others, since it has an address, but its file is refused below.
 */
const [rose, ring, car, gone] = [1, 2, 3, 4].map((id) => EffectInfoModel.of({ id, animUrl: `/${id}.mp4` })) as [
  EffectInfoModel,
  EffectInfoModel,
  EffectInfoModel,
  EffectInfoModel,
]

/** Videos are told apart by their size. */
const files = {
  getEffect: async (id: number) => [rose, ring, car].find((effect) => effect.id === id) ?? null,
  async getEffectFile(id: number) {
    if (id === gone.id) throw new Error('Effect not found')
    // The size equals the id, so `played` reads as a list of ids: the car's video has 3 bytes and
    // is noted as 3.
    return new Blob(['x'.repeat(id)])
  },
}

/** A view whose videos end when the test says so. */
class TestView implements EffectPlayer {
  played: number[] = []
  private video = new OneShot()

  play(video: Blob) {
    this.played.push(video.size)
    // Each video gets its own end, so that `stop` ends the one playing now and not one from
    // before.
    this.video = new OneShot()
    return this.video.done
  }
  stop = () => this.video.complete()
  dispose = () => this.stop()
}

afterEach(() => void vi.useRealTimers())

const openPlayer = () => new GiftEffectPlayer(() => files)
const see = (view: TestView, ...ids: number[]) => expect.poll(() => view.played).toEqual(ids)

test('they play one after the other, and one’s own comes next', async () => {
  const player = openPlayer()
  const view = new TestView()
  for (const effect of [rose, ring, gone]) player.add(effect)
  player.onViewReady(view)
  await see(view, 1)
  // The rose is playing and stays at the head, so the car goes in at index 1: rose, car, ring,
  // gone.
  player.addFirst(car)
  view.stop()
  await see(view, 1, 3)
  view.stop()
  await see(view, 1, 3, 2)
  view.stop()
  // The one whose file cannot be had holds up nobody.
  await expect.poll(() => player.playing.value).toBe(false)
  player.add(rose)
  await see(view, 1, 3, 2, 1)
  player.dispose()
})

test('what plays ends with its view; the rest waits for the next one', async () => {
  const player = openPlayer()
  const first = new TestView()
  const leave = player.onViewReady(first)
  for (const effect of [rose, ring, car]) player.add(effect)
  await see(first, 1)
  // Ends the rose and takes the view away. The ring is then first in the queue, but nothing starts
  // until another view is ready.
  leave()
  await expect.poll(() => player.playing.value).toBe(false)
  const second = new TestView()
  player.onViewReady(second)
  await see(second, 2)
  // Stops the ring and drops the car with the rest of the queue, which is why 3 appears in neither
  // list.
  player.clear()
  await expect.poll(() => player.playing.value).toBe(false)
  expect([first.played, second.played]).toEqual([[1], [2]])
  player.dispose()
})

test('a video that takes too long to come holds up no other', async () => {
  vi.useFakeTimers()
  const slow = {
    ...files,
    // The rose's file neither comes nor fails, so only the limit on loading can move the queue on.
    getEffectFile: (id: number) => (id === rose.id ? new Promise<Blob>(() => {}) : files.getEffectFile(id)),
  }
  const player = new GiftEffectPlayer(() => slow)
  const view = new TestView()
  player.onViewReady(view)
  player.add(rose)
  player.add(ring)
  // At 20 seconds loading gives null for the rose; it is dropped without reaching the view, and
  // the ring starts.
  await vi.advanceTimersByTimeAsync(20_000)
  expect(view.played).toEqual([2])
  player.dispose()
})

test('a video that never ends is stopped after 20 seconds', async () => {
  vi.useFakeTimers()
  const player = openPlayer()
  const view = new TestView()
  player.onViewReady(view)
  player.add(rose)
  player.add(ring)
  // Loading takes no time on the fake clock, so the limit on playing counts from 0: at 19 seconds
  // the rose still plays, at 20 it is stopped and the ring follows.
  await vi.advanceTimersByTimeAsync(19_000)
  expect(view.played).toEqual([1])
  await vi.advanceTimersByTimeAsync(1000)
  expect(view.played).toEqual([1, 2])
  player.dispose()
})
