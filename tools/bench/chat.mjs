// Whether a chat of 10,000 messages opens like one of 20.
import { inTurns, openPart, slowDown } from './kit/phone.mjs'

/** Milliseconds until the last message can be seen. */
async function openChat(world, count) {
  const { context, page } = await openPart(world, 'chat', `count=${count}`)
  await slowDown(page)
  const took = await page.evaluate(async () => {
    const { newest, showChat } = globalThis.inside
    const nextFrame = () => new Promise(requestAnimationFrame)
    await nextFrame()
    const from = performance.now()
    showChat()
    const isSeen = () => {
      const last = document.querySelector(`[data-id="${newest()}"]`)?.getBoundingClientRect().bottom
      return last <= document.querySelector('.scroll-area').getBoundingClientRect().bottom
    }
    while (!isSeen()) await nextFrame()
    await nextFrame()
    return performance.now() - from
  })
  await context.close()
  return took
}

export default async function measureChat(world) {
  const [long, short] = await inTurns(
    5,
    () => openChat(world, 10_000),
    () => openChat(world, 20),
  )
  return [
    {
      what: 'a chat of 10,000 opens at its end, 4 × slower',
      ours: long,
      unit: 'ms',
      beside: ['one of 20', short],
      limit: short * 1.5,
    },
  ]
}
