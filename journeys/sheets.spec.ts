/*
 * Holds a finger on a photo until a sheet offers to report it, and then pulls that sheet down
 * twice with the same finger.
 */
import { expect, test } from './journey'
import { fingerOn, front, linkTo, placeOf, signIn } from './people'

test('a held photo offers its report, until the finger pulls the sheet away', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('personal?id=10006'))
  await page.getByRole('button', { name: '查看照片' }).click()
  await page.locator('[data-name="/imagesPreview"]:not(.is-entering)').hover() // once it takes a finger
  const finger = await fingerOn(page)
  await finger.down(180, 300)
  const report = front(page).getByText('举报')
  const { x, y } = await placeOf(report)
  await finger.lift()

  // A pull of 30 px is too short: the sheet springs back to the very y measured at rest. One of
  // 150 px closes it, and the photo is in front again.
  await finger.pull(x, y, 30)
  await expect.poll(async () => (await report.boundingBox())?.y).toBe(y)
  await finger.pull(x, y, 150)
  await expect(front(page)).toHaveAttribute('data-name', '/imagesPreview')
})
