// Whether the lucky tree moves smoothly while it is fertilised, and what it leaves behind.
import { LATE_MS, lateFrames } from './kit/lateFrames.mjs'
import { leftBehind } from './kit/leftBehind.mjs'
import { inTurns, openSignedIn, slowDown } from './kit/phone.mjs'

const ROUNDS = 9

/** The tree, once it has been loaded and has given something. */
async function openTree(world) {
  // Gives this account 1,000 packs before the app opens, on the same number that the cloud is told
  // about.
  await world.tellCloud('set', '13800000001', 'packs', '1000')
  const { context, page } = await openSignedIn(world, 'luckyTree')
  // The `void` drops what `open()` returns, so `evaluate` neither waits for it nor sends it back.
  await page.evaluate(() => void globalThis.inside.open())
  await page.getByText('恭喜').first().waitFor()
  return { context, page }
}

export default async function measureLuckyTree(world) {
  const { context, page } = await openTree(world)
  await slowDown(page)
  const [drawn, atRest] = await inTurns(
    ROUNDS,
    async () => {
      const { late } = await lateFrames(page, 'draw')
      // Each draw must find the tree as the top layer, because `draw` takes its controller from
      // there. So the reward is closed here, before the next round.
      await page.evaluate(() => globalThis.inside.closeReward())
      return late
    },
    async () => (await lateFrames(page, 'rest')).late,
  )
  await context.close()
  return [
    {
      what: `frames over ${LATE_MS} ms while the tree is fertilised, 4 × slower`,
      ours: drawn,
      unit: '%',
      beside: ['at rest', atRest],
      limit: atRest + 3,
    },
  ]
}

export async function count(world) {
  const { context, page } = await openTree(world)
  // Closes the tree that `openTree` left open, so that it isn't still standing when `leftBehind`
  // takes over the page.
  await page.evaluate(() => globalThis.inside.goBack())
  const figures = await leftBehind(page, 'lucky trees')
  await context.close()
  return figures
}
