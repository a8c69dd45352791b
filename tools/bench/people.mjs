// How soon somebody's page is there after a tap on their face.
import { openApp } from './pages.mjs'
import { median, slowDown, times } from './phone.mjs'

const SOMEONE = 10006

/** Milliseconds from the finger to the first frame with their name and their photo. */
async function untilShown(page) {
  await page.evaluate(() => {
    globalThis.shown = new Promise((done) => {
      addEventListener(
        'click',
        ({ timeStamp }) => {
          const look = () => {
            const person = document.querySelector('.personal-page')
            const isThere =
              person?.textContent.includes('一颗柠檬') && person.querySelector('.photo-stage img')?.complete
            if (isThere) setTimeout(() => done(performance.now() - timeStamp))
            else requestAnimationFrame(look)
          }
          requestAnimationFrame(look)
        },
        { once: true, capture: true },
      )
    })
  })
  await page.getByRole('button', { name: 'SOMEONE' }).tap()
  const took = await page.evaluate(() => globalThis.shown)
  await page.waitForTimeout(1000)
  await page.evaluate(() => globalThis.inside.goBack())
  await page.waitForTimeout(600)
  return took
}

export async function measurePeople({ browser, benchOrigin }) {
  const { context, page } = await openApp(browser, benchOrigin)
  await page.evaluate(async (userId) => {
    const { find, requestLogin, showFace } = globalThis.inside
    const login = await requestLogin('phone', { identifier: '13800000001', verifyCode: '123456' })
    find('UserStore').setToken(login.data)
    showFace({ userId, nickname: 'SOMEONE', avatar: '' })
  }, SOMEONE)
  await slowDown(page, 4)
  const first = await untilShown(page)
  const again = median(await times(9, () => untilShown(page)))
  await context.close()
  return [
    {
      what: "a known person's page after a tap, 4 × slower",
      ours: again,
      unit: 'ms',
      beside: ['at first sight', first],
      limit: 150,
    },
  ]
}
