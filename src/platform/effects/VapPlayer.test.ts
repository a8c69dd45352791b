/*
 * Covers VapPlayer on a canvas that gives no WebGL context.
 */
import { expect, test, vi } from 'vitest'
import { VapPlayer } from './VapPlayer'

test('where one video could not be shown, the next one tries again', async () => {
  const getContext = vi.fn(() => null)
  const player = new VapPlayer({ getContext, addEventListener() {} } as unknown as HTMLCanvasElement)
  for (const times of [1, 2]) {
    await expect(player.play(new Blob())).rejects.toThrow()
    // The empty file has no layout, so `play` can fail before the screen has asked for its
    // context: hence the poll.
    await expect.poll(() => getContext).toHaveBeenCalledTimes(times)
  }
})

test('a video that is stopped before it has begun is over, and nobody hears that it could not be shown', async () => {
  const player = new VapPlayer({ getContext: () => null, addEventListener() {} } as unknown as HTMLCanvasElement)
  const playing = player.play(new Blob())
  // Settles the `stopped` promise, which wins the race in `play`.
  player.dispose()
  await playing
})
