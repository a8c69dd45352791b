import { expect, type Page, test } from '@playwright/test'
import { front, linkTo, signUp } from './people'

/** One finger on the screen; a mouse would not lift as it does. */
async function fingerOn(page: Page) {
  const line = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    line.send('Input.dispatchTouchEvent', { type, touchPoints })
  return {
    down: (x: number, y: number) => touch('touchStart', { x, y }),
    lift: () => touch('touchEnd'),
    async pull(x: number, y: number, way: number) {
      await touch('touchStart', { x, y })
      for (let step = 1; step <= 5; step++) await touch('touchMove', { x, y: y + (way * step) / 5 })
      await page.waitForTimeout(200) // held still: it is not thrown
      await touch('touchEnd')
    },
  }
}

test('a held photo offers its report, until the finger pulls the sheet away', async ({ page }) => {
  await signUp(page)
  await page.goto(linkTo('personal?id=10006'))
  await page.getByRole('button', { name: '查看照片' }).click()
  await page.locator('[data-name="/imagesPreview"]:not(.is-entering)').hover() // once it takes a finger
  const finger = await fingerOn(page)
  await finger.down(180, 300)
  const report = front(page).getByText('举报')
  await expect(report).toBeVisible()
  await page.waitForTimeout(400) // until the sheet takes taps
  await finger.lift()

  const { x, y } = (await report.boundingBox())!
  await finger.pull(x, y, 30)
  await expect.poll(async () => (await report.boundingBox())?.y).toBe(y)
  await finger.pull(x, y, 150)
  await expect(front(page)).toHaveAttribute('data-name', '/imagesPreview')
})
