import { expect, test, vi } from 'vitest'
import { VapPlayer } from './VapPlayer'

test('where one video could not be shown, the next one tries again', async () => {
  const getContext = vi.fn(() => null)
  const player = new VapPlayer({ getContext, addEventListener() {} } as unknown as HTMLCanvasElement)
  for (const times of [1, 2]) {
    await expect(player.play(new Blob())).rejects.toThrow()
    await expect.poll(() => getContext).toHaveBeenCalledTimes(times)
  }
  const playing = player.play(new Blob())
  player.dispose() // nobody else hears of the failure
  await expect(playing).rejects.toThrow()
})
