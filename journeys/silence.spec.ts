import type { Page, Request } from '@playwright/test'
import { openProxy } from '../testing/openProxy'
import { cloud, expect, test } from './journey'
import { choosePictures, front, linkTo, newPhone, openByLink, roomCalled, seat, signIn } from './people'

async function write(page: Page, text: string) {
  await front(page).getByRole('textbox').fill(text)
  await front(page).getByRole('button', { name: '发送', exact: true }).click()
}

test('what two people do while their connections are silent has arrived soon after, once and in order, and they hear each other', async ({
  browser,
  baseURL,
}) => {
  const proxy = await openProxy(() => Number(new URL(baseURL!).port))
  const [mei, bo] = await Promise.all([
    newPhone(browser, { nickname: '小梅' }),
    newPhone(browser, { nickname: '阿博' }),
  ])
  cloud.tell('closer', mei.id, bo.id, 20)
  const both = [mei, bo]
  const sitDown = async () => {
    await seat(mei.page, 2).click()
    await seat(bo.page, 5).click()
    for (const { page } of both) for (const number of [2, 5]) await expect(seat(page, number)).toHaveClass(/is-talking/)
  }
  for (const { page } of both) await page.goto(proxy.url + linkTo(`room?id=${roomCalled('陪你睡着')}`))
  await sitDown()
  // The code of the chat is there from now on.
  for (const [{ page }, { id }] of [
    [mei, bo],
    [bo, mei],
  ] as const) {
    await openByLink(page, `chatDetails?id=${id}`)
    await front(page).getByRole('button', { name: '返回' }).click()
  }

  proxy.break('silent')
  await front(mei.page).getByRole('button', { name: '聊一聊...' }).click()
  await write(mei.page, '听得到吗')
  await openByLink(mei.page, `chatDetails?id=${bo.id}`)
  await openByLink(bo.page, `chatDetails?id=${mei.id}`)
  const more = front(mei.page).getByRole('button', { name: '更多功能' })
  await more.click()
  const photo = await bo.page.screenshot()
  await choosePictures(mei.page, front(mei.page).getByRole('button', { name: '照片' }), photo)
  await write(mei.page, '看，海')
  await write(bo.page, '我断线了')
  for (const { page } of both) await expect(front(page).getByRole('button', { name: '重新发送' }).last()).toBeVisible()
  proxy.mend()

  const talk = ({ page }: typeof mei) =>
    front(page)
      .locator('.own-bubble, .peer-bubble, [aria-label="查看图片"]')
      .evaluateAll((all) => all.map((one) => one.textContent || 'photo'))
  const areSame = async () => {
    const [one, other] = [await talk(mei), await talk(bo)]
    return one.length === 3 && one.join() === other.join()
  }
  await expect.poll(areSame).toBe(true)
  expect((await talk(bo)).filter((words) => words !== '我断线了')).toEqual(['photo', '看，海'])
  for (const { page } of both) {
    await expect(front(page).getByRole('button', { name: '重新发送' })).toHaveCount(0)
    await front(page).getByRole('button', { name: '返回' }).click()
    for (const number of [2, 5]) await expect(seat(page, number)).toHaveAccessibleName(/点击上麦/)
  }
  // A room keeps no talk for who comes back later: only its writer is sure to see it.
  await expect(front(mei.page).getByText('听得到吗')).toHaveCount(1)
  await sitDown()
  proxy.close()
})

test('on a slow connection nothing that comes is given up: the first start loads each file once', async ({ page }) => {
  const givenUp: string[] = []
  // Only questions whether the server is there end early.
  const isQuestion = (request: Request) =>
    request.method() === 'HEAD' || request.url().endsWith('/api/v1/common/version')
  page.on('requestfailed', (request) => isQuestion(request) || givenUp.push(request.url()))
  await signIn(page)
  const devTools = await page.context().newCDPSession(page)
  const slow = { latency: 800, downloadThroughput: 30_000, uploadThroughput: 15_000 }
  await devTools.send('Network.emulateNetworkConditions', { offline: false, ...slow })
  await page.goto(linkTo(`room?id=${roomCalled('陪你睡着')}`), { waitUntil: 'commit' })
  await expect(seat(page, 1)).toBeVisible()
  await page.waitForTimeout(1000)
  await page.waitForFunction(() =>
    [...document.images].every(({ complete, loading }) => complete || loading === 'lazy'),
  )
  expect(givenUp).toEqual([])
})
