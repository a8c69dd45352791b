/*
 * Counts the camera streams left running while a CameraController opens, flips and closes, with
 * each opening held back until the test calls `open`.
 */
import { expect, test } from 'vitest'
import type { Layer } from '../../core/layers'
import type { GalleryAsset } from '../../platform/gallery'
import { CameraController } from './CameraController'

test('the camera goes out with its page, also when it opens too late', async () => {
  const lights = { on: 0 }
  let open = () => {}
  const camera = {
    count: async () => 2,
    open: () =>
      new Promise<MediaStream>((settle) => {
        // Replaced at each request, so `open()` answers the latest one.
        open = () => {
          lights.on++
          settle({ getTracks: () => [{ stop: () => lights.on-- }] } as unknown as MediaStream)
        }
      }),
  }
  const page = { begun: new Set() } as unknown as Layer<undefined, GalleryAsset>
  const settled = () => new Promise((done) => setTimeout(done))

  const used = new CameraController(page, camera)
  open()
  await settled()
  expect([used.liveView.value.at, lights.on]).toEqual(['live', 1])
  void used.flip.value!()
  // The old stream stops at once, before the other camera has answered.
  expect(lights.on).toBe(0)
  open()
  await settled()
  expect(lights.on).toBe(1)
  used.dispose()
  expect(lights.on).toBe(0)

  const left = new CameraController(page, camera)
  left.dispose()
  // The stream comes after the page has closed and must be stopped on arrival.
  open()
  await settled()
  expect(lights.on).toBe(0)
})
