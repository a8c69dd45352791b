import { readdirSync } from 'node:fs'
import { expect, test } from '@playwright/test'

// Makes one test of each measure file, and gives every function it exports as `default` or
// `count`, alone or in a list, a fresh world.
for (const file of readdirSync('tools/bench').filter((name) => name.endsWith('.mjs'))) {
  test(`${file} finds what it measures`, async () => {
    const { openWorld } = await import('./openWorld.mjs')
    const { default: measure = [], count = [] } = await import(`../${file}`)
    for (const look of [measure, count].flat()) {
      const world = await openWorld()
      for (const { what, ours } of await look(world)) expect(ours, what).not.toBeNaN()
      await world.close()
    }
  })
}
