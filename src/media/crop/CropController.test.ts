/*
 * Tests the crop arithmetic through the controller alone, without a page or a real image. `open`
 * builds a controller on a bare page object and a cutter that only records the area it is given;
 * each test then moves the picture, calls `finish` and compares that area. The first group checks
 * areas worked out by hand, the last test checks rules that must hold after any movement.
 */
import { beforeEach, expect, test } from 'vitest'
import { MemoryFiles } from '../../../testing/MemoryFiles'
import type { Layer } from '../../core/layers'
import { provide } from '../../core/services'
import type { Area } from '../../platform/drawJpeg'
import { CropController, type CropShape } from './CropController'

/**
 * In the square frame of 300 × 300 the least scale is 0.1, from 300 / 3000, so untouched the frame
 * covers 3000 of the 4000 pixels of width.
 */
const PICTURE = { width: 4000, height: 3000 }
const AVAILABLE = { width: 300, height: 600 }

// Finishing writes the cut picture through `Files`, so each test gets an empty store.
beforeEach(() => void provide('Files', new MemoryFiles()))

function open() {
  const cut: Area[] = []
  const closedWith: (string | undefined)[] = []
  const page = { begun: new Set(), arguments: new Blob(['whole']), close: (path?: string) => closedWith.push(path) }
  const crop = new CropController(page as unknown as Layer<Blob, string>, async (_, area) => {
    cut.push(area)
    return new Blob(['part'])
  })
  // `finish` is null until this call, so it has to come before any use of it.
  crop.onImageLoaded(PICTURE, AVAILABLE)
  const finish = async () => {
    await crop.finish.value!()
    return cut.at(-1)!
  }
  return { crop, finish, closedWith }
}

/**
 * The areas come from divisions of floating point numbers; rounding lets them be compared exactly.
 */
const near = (area: Area) => Object.fromEntries(Object.entries(area).map(([name, value]) => [name, Math.round(value)]))

test.each<[string, (crop: CropController) => void, Area]>([
  ['untouched, the middle square', () => {}, { x: 500, y: 0, width: 3000, height: 3000 }],
  ['the original shape, all of it', (crop) => crop.pickShape('original'), { x: 0, y: 0, ...PICTURE }],
  [
    'dragged to the right, what lies left',
    (crop) => {
      // 20 pixels on the screen are 200 in the picture at scale 0.1, so the left edge goes from
      // 500 to 300.
      crop.onStep({ dx: 20, dy: 0, zoom: 1, x: 0, y: 0 })
      crop.onRelease(0, 0)
    },
    { x: 300, y: 0, width: 3000, height: 3000 },
  ],
  [
    'twice as near at the corner, which stays under the fingers',
    (crop) => {
      // The point is measured from the frame's middle, so -150, -150 is its top left corner. That
      // corner stays at 500, 0 while the scale becomes 0.2, and 300 / 0.2 leaves 1500 pixels.
      crop.onStep({ dx: 0, dy: 0, zoom: 2, x: -150, y: -150 })
      crop.onRelease(0, 0)
    },
    { x: 500, y: 0, width: 1500, height: 1500 },
  ],
  [
    'twice as near, then another shape as near',
    (crop) => {
      crop.onStep({ dx: 0, dy: 0, zoom: 2, x: 0, y: 0 })
      crop.onRelease(0, 0)
      // The frame becomes 300 × 225 with a least scale of 0.075. The zoom of 2 is kept, not the
      // scale: 0.15 shows 2000 × 1500 around the same middle.
      crop.pickShape('original')
    },
    { x: 1000, y: 750, width: 2000, height: 1500 },
  ],
])('%s', async (_, act, area) => {
  const { crop, finish, closedWith } = open()
  act(crop)
  expect(near(await finish())).toEqual(area)
  expect(closedWith).toEqual([expect.stringMatching(/^\/tmp\/[0-9a-f]{32}\.jpg$/)])
  crop.dispose()
})

test('whatever the fingers do, the frame is full and keeps its shape', async () => {
  const { crop, finish } = open()
  // Always the same "random" numbers, from -1 to 1.
  let seed = 7
  const random = () => ((seed = (seed * 16807) % 2147483647) / 2147483647) * 2 - 1
  const shapes: [CropShape, number][] = [
    ['original', 4 / 3],
    ['square', 1],
    ['fourToThree', 4 / 3],
  ]
  for (let round = 0; round < 200; round++) {
    const [shape, ratio] = shapes[round % 3]!
    crop.pickShape(shape)
    if (round % 7 === 0) crop.resize({ width: 300 + 200 * random(), height: 300 + 200 * random() })
    // The zoom lies between a quarter and four times, so both limits of the scale are met.
    const step = { dx: random() * 900, dy: random() * 900, zoom: 4 ** random(), x: random() * 150, y: random() * 300 }
    crop.onStep(step)
    crop.onRelease(random() * 9, random() * 9)
    const { x, y, width, height } = await finish()
    expect(width / height).toBeCloseTo(ratio)
    expect(Math.min(x, y)).toBeGreaterThan(-0.001)
    expect(Math.max(x + width - PICTURE.width, y + height - PICTURE.height)).toBeLessThan(0.001)
    // At most five times the least scale is allowed: a square then still covers 3000 / 5 = 600
    // pixels, the other shapes 800.
    expect(width).toBeGreaterThan(500)
  }
  crop.dispose()
})
