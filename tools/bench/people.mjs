// How soon somebody's page is there after a tap on their face.
import { inTurns, openSignedIn, slowDown } from './kit/phone.mjs'

/** Milliseconds from the finger to the first frame with their name and their photo. */
async function untilShown(page, button, nickname) {
  await page.evaluate((name) => {
    globalThis.shown = new Promise((done) => {
      addEventListener(
        'click',
        ({ timeStamp }) => {
          const look = () => {
            const person = document.querySelector('.personal-page')
            const isThere = person?.textContent.includes(name) && person.querySelector('.photo-stage img')?.complete
            if (isThere) setTimeout(() => done(performance.now() - timeStamp))
            else requestAnimationFrame(look)
          }
          requestAnimationFrame(look)
        },
        { once: true, capture: true },
      )
    })
  }, nickname)
  await page.getByRole('button', { name: button }).tap()
  return page.evaluate(() => globalThis.shown)
}

export default async function measurePeople(world) {
  const { context, page } = await openSignedIn(world, 'people')
  const person = { userId: 10_006, nickname: '一颗柠檬', avatar: `${world.benchOrigin}/faces/6.webp` }
  // The plain one is shown for a moment only: by then its photo has to be at hand.
  await page.evaluate((src) => Object.assign(new Image(), { src }).decode(), person.avatar)
  await page.evaluate((user) => globalThis.inside.showFace(user), person)
  await slowDown(page)
  const openPerson = async () => {
    const took = await untilShown(page, 'FACE', person.nickname)
    await page.evaluate(() => globalThis.inside.goBackAtRest())
    return took
  }
  const showPlainly = async () => {
    const took = await untilShown(page, 'PLAIN', person.nickname)
    await page.waitForTimeout(200)
    return took
  }
  await openPerson()
  const [ours, plain] = await inTurns(9, openPerson, showPlainly)
  await context.close()
  return [
    {
      what: "a known person's page after a tap, 4 × slower",
      ours,
      unit: 'ms',
      beside: ['a photo and a name', plain],
      limit: plain * 4,
    },
  ]
}
