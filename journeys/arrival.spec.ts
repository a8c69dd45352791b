import { expect, test } from './journey'

test('when its code does not arrive, the app says so and can be tried again', async ({ page }) => {
  await page.route('**/code/index-*.js', (route) => route.abort(), { times: 1 })
  await page.goto('/')
  await page.getByText('Lumiq 没能打开').waitFor()
  await page.getByRole('link', { name: '重试' }).click()
  await page.getByText('同意并进入').waitFor()
})

test('no other site can show the app in a frame, not even where its server does not forbid it', async ({
  page,
  baseURL,
}) => {
  const showInFrame = () => page.setContent(`<iframe src="${baseURL}/" width="375" height="600"></iframe>`)
  const frame = page.frameLocator('iframe')
  await showInFrame()
  await expect.poll(() => page.frames().at(-1)!.url()).toMatch(/^chrome-error/)

  await page.route('/', async (route) => {
    const response = await route.fetch()
    await route.fulfill({ response, headers: { 'Content-Type': 'text/html' } })
  })
  await showInFrame()
  await frame.getByText('请在单独的窗口中打开').waitFor()
  await page.waitForTimeout(1000)
  await expect(frame.getByText('同意并进入')).toBeHidden()
})
