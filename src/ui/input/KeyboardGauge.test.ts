/*
 * Feeds rows of sightings to a gauge and compares the height it answers after each one.
 */
import { expect, test } from 'vitest'
import { KeyboardGauge } from './KeyboardGauge'

const typing = (height: number, width = 375) => ({ width, height, isTyping: true })
const reading = (height: number, width = 375) => ({ width, height, isTyping: false })

// Every case gets a gauge of its own, as each answer depends on earlier sightings. In the second,
// 800 to 744 takes 56, too little, so 744 becomes the full height and 444 gives 300.
test.each([
  [
    'a keyboard comes, grows and goes after its field was left',
    [reading(800), typing(500), typing(460), reading(500), reading(800)],
    [0, 300, 340, 300, 0],
  ],
  ['an address bar is none, and is not added to the next', [reading(800), typing(744), typing(444)], [0, 0, 300]],
  ['half the screen given to another app is none', [reading(800), reading(400), typing(400)], [0, 0, 0]],
  ['a turned phone is none', [reading(800), typing(375, 800)], [0, 0]],
])('%s', (_, seen, heights) => {
  const gauge = new KeyboardGauge()
  expect(seen.map((sight) => gauge.measure(sight))).toEqual(heights)
})
