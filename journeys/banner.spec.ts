import { expect, test } from './journey'
import { signIn, tapBanner } from './people'

test('a broadcast flies over the page and leads where it says', async ({ page }) => {
  const { phone } = await signIn(page)
  await page.goto('/')
  await tapBanner(page, phone, '去看看设置', 'setting')
  await expect(page.getByText('退出登录')).toBeVisible()
})
