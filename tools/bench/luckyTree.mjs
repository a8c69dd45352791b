// Whether the lucky tree moves smoothly while it is fertilised, and what it leaves behind.
import { leftBehind } from './kit/leftBehind.mjs'
import { inTurns, openSignedIn, slowDown } from './kit/phone.mjs'

const LATE_MS = 32
const ROUNDS = 9

/** The share of frames that come late while something runs, in per cent. */
const lateFrames = (page, name) =>
  page.evaluate(
    async ([run, late]) => {
      let isOver = false
      const running = globalThis.inside[run]().then(() => {
        isOver = true
      })
      const frames = []
      const nextFrame = () => new Promise(requestAnimationFrame)
      for (let last = await nextFrame(); !isOver; ) {
        const now = await nextFrame()
        frames.push(now - last)
        last = now
      }
      await running
      return (frames.filter((ms) => ms > late).length / frames.length) * 100
    },
    [name, LATE_MS],
  )

/** The tree, once it has been loaded and has given something. */
async function openTree(world) {
  await world.tellCloud('set', '13800000001', 'packs', '1000')
  const { context, page } = await openSignedIn(world, 'luckyTree')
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
      const late = await lateFrames(page, 'draw')
      await page.evaluate(() => globalThis.inside.closeReward())
      return late
    },
    () => lateFrames(page, 'rest'),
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
  await page.evaluate(() => globalThis.inside.goBack())
  const figures = await leftBehind(page, 'lucky trees')
  await context.close()
  return figures
}
