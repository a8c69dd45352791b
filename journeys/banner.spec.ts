/*
 * Sends broadcasts to one signed-in phone and checks where they lead and where they fly. The
 * banner passes by and is gone, so catching it needs retries, while the page it leads to can
 * simply be awaited.
 */
import { cloud, expect, test } from './journey'
import { front, linkTo, placeOf, roomCalled, seat, signIn, tapBanner } from './people'

test('a broadcast flies over the page and leads where it says', async ({ page }) => {
  const { phone } = await signIn(page)
  await page.goto('/')
  await tapBanner(page, phone, '去看看设置', 'setting')
  await expect(page.getByText('退出登录')).toBeVisible()
})

test('it flies below the small window of a room', async ({ page }) => {
  const { phone } = await signIn(page, { stored: { room_float_position: '14,60' } })
  await page.goto(linkTo(`room?id=${roomCalled('深夜电台')}`))
  await seat(page, 1).waitFor()
  await front(page, '/room').getByRole('button', { name: '返回' }).click()
  const small = page.locator('.float-window')
  await placeOf(small)
  // A banner may have flown off before it is measured, so another is sent on each try until one is
  // at least nine tenths in view.
  await expect(async () => {
    cloud.tell('banner', '去看看设置', 'link=pelmo://setting', `to=${phone}`)
    await expect(page.locator('.fly-banner')).toBeInViewport({ ratio: 0.9, timeout: 5000 })
  }).toPass()
  // The click goes through only if nothing lies over the small window at that point.
  await small.getByRole('button', { name: '深夜电台' }).click()
  await expect(front(page)).toHaveAttribute('data-name', /^\/room/)
})
