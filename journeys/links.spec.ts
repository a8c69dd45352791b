/*
 * Follows links into and out of the app: from a tip, from pages in a frame, and from a foreign
 * page. The check is mostly which layer lies in front and how many there are. The foreign pages
 * are answered by the tests through page.route and need no server; what such a link asks for must
 * wait for a person's consent.
 */
import { cloud, expect, test } from './journey'
import { foreignLinkTo, front, linkTo, roomCalled, signIn } from './people'

test('a tip in a chat leads where it says, and a sheet over this chat opens no second one', async ({ page }) => {
  const { phone } = await signIn(page)
  cloud.tell('message', '13800000005', phone, 'system_tip')
  await page.goto(linkTo('chatDetails?id=10002'))
  await front(page).getByText('亲密等级').click()
  await front(page).getByRole('button', { name: '去升级' }).waitFor()
  await expect(page.locator('.layer[data-name^="/chatDetails"]')).toHaveCount(1)
})

test('the party rank leads to whoever stands on it, and back', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('web?url=/pages/rank'))
  const rank = front(page).frameLocator('iframe')
  await rank.getByText('贡献榜').click()
  const first = rank.getByRole('listitem').first()
  // Read before the click, as it is compared both with the page that opens and with the rank after
  // going back.
  const nickname = await first.locator('span').innerText()
  await first.click()
  await expect(front(page).getByText(nickname).first()).toBeVisible()
  await page.goBack()
  await expect(rank.getByText(nickname).first()).toBeVisible()
})

test('a small sign in a room leads to what is on, and its page leads on', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('room?id=0'))
  // Signs take turns: one page leads into a room, another to where one writes. The third shows a rank.
  await front(page, '/room')
    .getByRole('button', { name: /^活动 [12]/ })
    .click()
  await front(page)
    .frameLocator('iframe')
    .getByRole('button', { name: /去派对房|去发布/ })
    .click()
  await expect(front(page)).toHaveAttribute('data-name', /^\/(room|publish)/i)
})

test('a foreign page brings nobody into a room, nor onto a seat: the app shows where it leads, and waits', async ({
  page,
  baseURL,
}) => {
  await signIn(page, { phone: '13800000001' })
  // Written as text because the number is beyond 2^53: as a JavaScript number it would be rounded.
  // Encoding keeps its quotes and braces from upsetting the link.
  const game = encodeURIComponent('{"gameId":1468180338417074177}')
  const link = foreignLinkTo(`room?id=${roomCalled('小满的交友房')}&operation=3&operationData=${game}`)
  await page.route('http://foe.example/', (route) =>
    route.fulfill({ contentType: 'text/html', body: `<script>location = ${JSON.stringify(baseURL + link)}</script>` }),
  )
  await page.goto('http://foe.example/')
  await front(page).getByText('小满的交友房').waitFor()
  await expect(front(page)).toContainText('大家就能听到你')
  await front(page).getByRole('button', { name: '取消' }).click()
  // Declining leaves a single layer, so no room was opened behind the question.
  await expect(page.locator('.layer')).toHaveCount(1)
  // A reload asks again. Now the answer is yes, and exactly one room opens.
  await page.reload()
  await front(page).getByRole('button', { name: '进入' }).click()
  await expect(page.locator('.layer[data-name^="/room"]')).toHaveCount(1)
})

test('a foreign page that opens the app cannot lead its tab elsewhere later', async ({ page, baseURL }) => {
  await page.route('http://foe.example/', (route) => route.fulfill({ contentType: 'text/html', body: 'Lumiq!' }))
  await page.goto('http://foe.example/')
  const opened = page.waitForEvent('popup')
  // The opened window is kept as a global of the foreign page, so that the last line can ask this
  // same page about it.
  await page.evaluate((url) => Object.assign(globalThis, { app: open(url) }), baseURL!)
  await (await opened).getByText('同意并进入').waitFor()
  expect(await page.evaluate('app.closed')).toBe(true) // for the foreign page it is gone
})
