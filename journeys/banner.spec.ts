import { cloud, expect, test } from './journey'
import { signIn } from './people'

test('a broadcast flies over the page and leads where it says', async ({ page }) => {
  const { phone } = await signIn(page)
  await page.goto('/')
  // The app connects to the message service a moment after the page is there.
  await expect(async () => {
    expect(cloud.tell('banner', '去看看设置', 'link=pelmo://setting', `to=${phone}`)).toContain('1 see it')
  }).toPass()
  await page.getByText('去看看设置').click()
  await expect(page.getByText('退出登录')).toBeVisible()
})
