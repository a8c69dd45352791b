/*
 * Tries the developer tools: following a link and seeing its events, editing stored data, and
 * moving pictures, files and sound. The tools are opened by link after signing in, except in the
 * test where somebody signed out lands at the login instead. Locators are kept in constants and
 * looked up anew at each use, which is why they still work after a reload.
 */
import { expect, test } from './journey'
import { choosePictures, front, linkTo, openByLink, signIn, untilSeen } from './people'

test('a link opens the developer page over the main page, where events are seen as they happen', async ({ page }) => {
  const { phone } = await signIn(page)
  await page.goto(linkTo('develop'))
  await expect(front(page)).toContainText(phone)
  await front(page).getByRole('textbox', { name: '输入Deeplink' }).fill('main?subPage=moments')
  await front(page).getByRole('button', { name: '跳转' }).last().click()
  await expect(page.getByRole('tab', { name: '广场' })).toHaveAttribute('aria-selected', 'true')
  await openByLink(page, 'develop')
  // Opening the tab above has raised this event; the developer page is opened a second time to
  // find it listed.
  await expect(front(page)).toContainText('ev_square_page')
})

test('stored data is found, changed and deleted', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('storageManager'))
  const storage = front(page)
  await storage.getByRole('button', { name: '添加' }).click()
  await page.getByRole('textbox', { name: '键名', exact: true }).fill('my_note')
  await page.getByRole('textbox', { name: '值', exact: true }).fill('hello')
  await page.getByRole('dialog').getByRole('button', { name: '添加' }).click()
  // Capitals find the entry stored as `hello`, so the search ignores case.
  await storage.getByRole('textbox', { name: '搜索键名或值内容...' }).fill('HELLO')
  await expect(storage.getByRole('listitem')).toHaveCount(1)
  await storage.getByRole('button', { name: '编辑' }).click()
  await storage.getByRole('textbox', { name: '编辑值' }).fill('hello 5')
  await storage.getByRole('button', { name: '保存' }).click()
  // Only what was really stored outlasts the reload; the changed value is then searched for
  // afresh.
  await page.reload()
  await storage.getByRole('textbox', { name: '搜索键名或值内容...' }).fill('hello 5')
  await storage.getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(storage).toContainText('未找到匹配的数据')
})

test('who is signed out finds the login page, whatever the link says', async ({ page }) => {
  await page.goto(linkTo('develop'))
  await page.getByText('同意并进入').click()
  await page.getByText('其他号码登录').click()
  await expect(page.getByText('手机号登录')).toBeVisible()
  await expect(page.getByText('开发设置')).toHaveCount(0)
})

test('pictures arrive, large files wait their turn, and a voice is heard back', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('develop'))
  const tools = front(page)
  await choosePictures(page, tools.getByRole('button', { name: '选择图片' }), await page.screenshot())
  await expect(tools.getByText('已上传')).toHaveCount(1)
  await expect
    .poll(() => tools.locator('li img').evaluate((picture: HTMLImageElement) => picture.naturalWidth))
    .toBeGreaterThan(0)

  const devTools = await page.context().newCDPSession(page)
  const limitUploads = (uploadThroughput: number) =>
    devTools.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 0,
      downloadThroughput: -1,
      uploadThroughput,
    })
  await limitUploads(100_000) // the finger is faster than the queue
  await tools.getByRole('button', { name: '6 个大文件' }).click()
  await tools.getByRole('button', { name: '取消' }).first().click()
  await limitUploads(-1)
  // The picture from above and five of the six files make 6, since one file was cancelled while
  // the slow line still held the queue back.
  await expect(tools.getByText('已上传')).toHaveCount(6)
  await expect(tools.getByText('已取消')).toHaveCount(1)

  await tools.getByRole('button', { name: '按住说话' }).hover()
  await page.mouse.down()
  await expect(tools.getByText(/松开结束 [2-9]/)).toBeVisible()
  await page.mouse.up()
  const play = tools.getByRole('button', { name: '播放' })
  // The pause button gives way to the play button again when the sound ends, so the watch for it
  // starts together with the click; a later look could miss it.
  await Promise.all([untilSeen(page, 'button', '暂停'), play.click()])
  await expect(play).toBeVisible()
})
