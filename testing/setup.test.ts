/*
 * Ten turns block this process for a second, but a 300 ms limit passes in 10 ms parts, so it
 * outlasts them.
 */
import { expect, test } from 'vitest'

test('no time limit runs out while a busy machine gives this process no turn', async () => {
  let isOver = false
  setTimeout(() => (isOver = true), 300)
  for (let turn = 0; turn < 10; turn++) {
    for (const begin = performance.now(); performance.now() - begin < 100; );
    await new Promise((next) => setImmediate(next))
  }
  expect(isOver).toBe(false)
  await expect.poll(() => isOver).toBe(true)
})
