/*
 * Puts a proxy or a slow line between browser and server and checks that the app gets over it:
 * messages, photos, code, pictures and seats. The usual path is to open the app at the proxy's
 * address, wait until what the journey takes for granted has loaded, break the line, act, and mend
 * it. A break is either down, when the server can't be reached, or silent, when connections stay
 * open and nothing comes through. The order matters, for whatever is still loading at the break
 * becomes part of the trouble. Each journey closes its own line at the end.
 */
import { randomBytes } from 'node:crypto'
import type { Page, Request } from '@playwright/test'
import sharp from 'sharp'
import { OneShot } from '../src/core/OneShot'
import { openProxy } from '../testing/openProxy'
import { openSlowLine } from '../testing/openSlowLine'
import { cloud, expect, test } from './journey'
import {
  CODE,
  choosePictures,
  front,
  linkTo,
  newPhone,
  openByLink,
  roomCalled,
  seat,
  signIn,
  typeNumberAndCode,
} from './people'

/**
 * Names match in part unless they are exact, and a message that has failed brings a button 重新发送,
 * which contains 发送.
 */
async function write(page: Page, text: string) {
  await front(page).getByRole('textbox').fill(text)
  await front(page).getByRole('button', { name: '发送', exact: true }).click()
}

/** Signs somebody in, and opens the app behind a proxy that can cut its line. */
async function openBehindProxy(page: Page, baseURL: string) {
  const proxy = await openProxy(() => Number(new URL(baseURL).port))
  // The sign-in doesn't go through the proxy. The tab 首页 at the proxy's address shows that the
  // person is known there too.
  await signIn(page)
  await page.goto(proxy.url)
  await front(page).getByRole('tab', { name: '首页' }).waitFor()
  return proxy
}

test('what two people do while their connections are silent has arrived soon after, once and in order, and they hear each other', async ({
  browser,
  baseURL,
}) => {
  // One proxy for both phones, so a single break silences both at the same moment.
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
  // The photo is given up for sending before the words, and must arrive before them, though it is
  // by far the larger.
  await choosePictures(mei.page, front(mei.page).getByRole('button', { name: '照片' }), photo)
  await write(mei.page, '看，海')
  await write(bo.page, '我断线了')
  // The line is mended only when both have seen a message fail. Nobody taps 重新发送 afterwards, so
  // what arrives was sent again by the app.
  for (const { page } of both) await expect(front(page).getByRole('button', { name: '重新发送' }).last()).toBeVisible()
  proxy.mend()

  // Reads a chat from top to bottom as a list. A picture has no text and is listed as photo.
  const talk = ({ page }: typeof mei) =>
    front(page)
      .locator('.own-bubble, .peer-bubble, [aria-label="查看图片"]')
      .evaluateAll((all) => all.map((one) => one.textContent || 'photo'))
  const areSame = async () => {
    const [one, other] = [await talk(mei), await talk(bo)]
    // The length has to be checked too: two chats that are both still empty would also be the
    // same.
    return one.length === 3 && one.join() === other.join()
  }
  await expect.poll(areSame).toBe(true)
  // Between the two writers no order is promised, so the line of 阿博 may stand anywhere, as long as
  // it is the same place on both phones. Within what 小梅 sent the order is fixed.
  expect((await talk(bo)).filter((words) => words !== '我断线了')).toEqual(['photo', '看，海'])
  for (const { page } of both) {
    await expect(front(page).getByRole('button', { name: '重新发送' })).toHaveCount(0)
    await front(page).getByRole('button', { name: '返回' }).click()
    // The silence has cost both their seats, so they have to sit down again to hear each other.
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
  // Collects each request that ends without a full answer. A file that the app dropped to ask for
  // it again would show up here.
  page.on('requestfailed', (request) => isQuestion(request) || givenUp.push(request.url()))
  await signIn(page)
  const devTools = await page.context().newCDPSession(page)
  // At 30,000 bytes a second a file of 300,000 takes ten seconds, long enough to run into any time
  // limit that is too short. The sign-in came before, at full speed.
  const slow = { latency: 800, downloadThroughput: 30_000, uploadThroughput: 15_000 }
  await devTools.send('Network.emulateNetworkConditions', { offline: false, ...slow })
  // Returns when the first answer begins. Waiting for the load event would take long on this line,
  // and the seat tells better when the room is there.
  await page.goto(linkTo(`room?id=${roomCalled('陪你睡着')}`), { waitUntil: 'commit' })
  await expect(seat(page, 1)).toBeVisible()
  await page.waitForTimeout(1000)
  // Lazy pictures out of sight may never load, so they are not waited for.
  await page.waitForFunction(() =>
    [...document.images].every(({ complete, loading }) => complete || loading === 'lazy'),
  )
  expect(givenUp).toEqual([])
})

test('on a slow line a photo is sent and loaded once, though others are answered meanwhile, and one answer is slow', async ({
  page,
  baseURL,
}) => {
  const line = await openSlowLine(Number(new URL(baseURL!).port))
  await signIn(page)
  await page.goto(line.url)
  await page.getByRole('tab', { name: '广场' }).click()
  await page.getByRole('button', { name: '发布动态' }).click()
  await front(page).getByRole('textbox').fill('江边的风')
  const size = { width: 400, height: 400, channels: 3 } as const
  // 400 × 400 pixels of 3 bytes make 480,000, which the raw size must match. Random bytes hardly
  // shrink as PNG, so at 60,000 bytes a second the photo takes about eight seconds each way.
  const noise = await sharp(randomBytes(480_000), { raw: size }).png().toBuffer()
  await choosePictures(page, front(page).getByRole('button', { name: '添加' }), noise)
  // A HEAD only asks whether the store is there.
  const isWholePhoto = (request: Request) => /\/files\/[^?]+$/.test(request.url()) && request.method() !== 'HEAD'
  let [sent, givenUp, loaded] = [0, 0, 0]
  page.on('request', (request) => isWholePhoto(request) && request.method() === 'PUT' && sent++)
  page.on('requestfailed', (request) => isWholePhoto(request) && givenUp++)
  page.on('requestfinished', async (request) => {
    if (!isWholePhoto(request) || request.method() !== 'GET') return
    // The size as it came over the line. It is known only after a wait, so the sum may lag behind
    // the picture on the screen, and is polled below.
    const { responseBodySize } = await request.sizes()
    loaded += responseBodySize
  })

  line.slowDown({ bytesPerSecond: 60_000, latencyMs: 600 })
  await front(page).getByRole('button', { name: '发布', exact: true }).click()
  await page.getByRole('article').getByText('江边的风').click()
  cloud.delay('/api/v1/moment/comments', 4000)
  await front(page, '/momentDetail').getByRole('button', { name: '查看图片' }).click()
  // A smaller preview may be shown first. Only a picture that is 400 wide is the photo itself.
  const isWhole = (pictures: Element[]) =>
    (pictures as HTMLImageElement[]).some(({ complete, naturalWidth }) => complete && naturalWidth === 400)
  await expect.poll(() => front(page, '/imagesPreview').locator('img').evaluateAll(isWhole)).toBe(true)
  // For a photo of 480,000 bytes the sum must lie between 432,000 and 528,000. Loading it twice
  // would come to 960,000, and a try broken off halfway and begun again to 720,000.
  await expect.poll(() => loaded).toBeGreaterThan(0.9 * noise.length)
  expect([sent, givenUp]).toEqual([1, 0])
  expect(loaded).toBeLessThan(1.1 * noise.length) // what the browser has kept comes over no line
  line.close()
})

test('photos that a short silence has stopped on their way go out by themselves soon after', async ({
  page,
  baseURL,
}) => {
  const proxy = await openBehindProxy(page, baseURL!)
  await page.getByRole('tab', { name: '广场' }).click()
  await page.getByRole('button', { name: '发布动态' }).click()
  await front(page).getByRole('textbox').fill('江边的风')
  // Tiny pictures, which need hardly any time: what holds them up is the silence, not their size.
  const drawn = ['red', 'green', 'blue'].map((background) =>
    sharp({ create: { width: 90, height: 90, channels: 3, background } })
      .png()
      .toBuffer(),
  )
  await choosePictures(page, front(page).getByRole('button', { name: '添加' }), ...(await Promise.all(drawn)))
  await page.waitForLoadState('networkidle') // lost code that was to come ahead would keep connections to this host
  // The question to the store is the first sign that the sending has begun. It is listened for
  // before the click, and the line breaks as soon as it is asked.
  const asksStore = page.waitForRequest((request) => request.method() === 'HEAD' && request.url().includes('/files/'))
  await front(page).getByRole('button', { name: '发布', exact: true }).click()
  await asksStore
  proxy.break('silent')
  await page.waitForTimeout(4000)
  proxy.mend()
  // Nothing is tapped after the mending: the post has to appear by itself.
  await expect(page.getByRole('article').filter({ hasText: '江边的风' })).toBeVisible()
  proxy.close()
})

test('words go past a photo whose store is silent, and the photo follows once that answers', async ({ browser }) => {
  const [mei, bo] = await Promise.all([newPhone(browser), newPhone(browser)])
  cloud.tell('closer', mei.id, bo.id, 20)
  await mei.page.goto(linkTo(`chatDetails?id=${bo.id}`))
  await bo.page.goto(linkTo(`chatDetails?id=${mei.id}`))
  // Works as a gate: each request of 小梅's phone to the store waits for done, and complete() lets
  // them all through at once. Other requests pass, so words can still travel.
  const isBack = new OneShot()
  await mei.page.route('**/files/media/**', async (route) => {
    await isBack.done
    await route.continue().catch(() => {}) // given up meanwhile
  })
  await front(mei.page).getByRole('button', { name: '更多功能' }).click()
  await choosePictures(mei.page, front(mei.page).getByRole('button', { name: '照片' }), await bo.page.screenshot())
  await write(mei.page, '看，海')
  // The words arrive while the gate is shut, so they haven't waited for the photo that was sent
  // before them.
  await front(bo.page).getByText('看，海').waitFor()
  await expect(front(mei.page).getByRole('button', { name: '重新发送' })).toHaveCount(0) // it has not failed
  isBack.complete()
  await front(bo.page).getByRole('button', { name: '查看图片' }).waitFor()
})

test('on a line that fell silent one sees the button to send, and whether one is muted', async ({ page, baseURL }) => {
  const proxy = await openProxy(() => Number(new URL(baseURL!).port))
  await signIn(page)
  await page.goto(proxy.url + linkTo(`room?id=${roomCalled('陪你睡着')}`))
  await seat(page, 2).click()
  await expect(seat(page, 2)).toHaveClass(/is-talking/)
  await openByLink(page, 'chatDetails?id=10002')
  await front(page).getByRole('textbox').waitFor()
  // What the app loads ahead has to be here before the line falls silent, as nothing can be
  // fetched afterwards.
  await page.waitForLoadState('networkidle')
  // A picture that failed to load is complete as well; only one that has a width can be seen.
  const isSeen = (picture: HTMLImageElement) => picture.complete && picture.naturalWidth > 0
  const expectSeen = (name: string) =>
    expect.poll(() => front(page).getByRole('button', { name, exact: true }).locator('img').evaluate(isSeen)).toBe(true)

  proxy.break('silent')
  await front(page).getByRole('textbox').fill('在吗')
  // The button to send and the one to open the microphone first show up during the silence, so
  // their pictures must have been loaded before they were needed.
  await expectSeen('发送')
  await front(page).getByRole('button', { name: '返回' }).click()
  await front(page, '/room').getByRole('button', { name: '静音', exact: true }).click()
  await expectSeen('打开麦克风')
  proxy.close()
})

/** Asks for a page that this device has never seen while the server is gone, until the app says that it can't come. */
async function missPage(page: Page, baseURL: string, trouble: 'down' | 'silent', begin = async () => {}) {
  const proxy = await openBehindProxy(page, baseURL)
  // Runs while the line is still good, so that the caller can prepare what must survive: a draft,
  // or a seat in a room.
  await begin()
  proxy.break(trouble)
  await openByLink(page, 'about')
  await expect(front(page).getByText('加载失败，点击重试')).toBeVisible()
  // Mended only when the message stands there. The caller goes on from that message with a good
  // line, and has to close the proxy.
  proxy.mend()
  return proxy
}

test('a page whose code could not come from a server that was down comes by itself', async ({ page, baseURL }) => {
  const proxy = await missPage(page, baseURL!, 'down')
  // No tap on the message: once the server answers again, the page replaces it.
  await expect(front(page).getByText('隐私政策')).toBeVisible()
  proxy.close()
})

test('a page whose code hangs on a connection that fell silent comes when somebody tries again; who writes is asked before', async ({
  page,
  baseURL,
}) => {
  const proxy = await missPage(page, baseURL!, 'silent', async () => {
    await openByLink(page, 'publishMoment')
    await front(page).getByRole('textbox').fill('江边的风')
  })
  const tryAgain = front(page).getByText('加载失败，点击重试')
  // Trying again may load the whole app anew, which would throw away the words being written. So
  // the app asks first: 继续编辑 keeps them, 放弃 lets them go and brings the page.
  await tryAgain.click()
  await front(page).getByRole('button', { name: '继续编辑' }).click()
  await front(page).getByRole('button', { name: '返回' }).click()
  await expect(front(page).getByRole('textbox')).toHaveValue('江边的风')
  await openByLink(page, 'about')
  await tryAgain.click()
  await front(page).getByRole('button', { name: '放弃' }).click()
  await expect(front(page).getByText('隐私政策')).toBeVisible()
  proxy.close()
})

test('who brings hanging code in a room keeps their seat there', async ({ page, baseURL }) => {
  const proxy = await missPage(page, baseURL!, 'silent', async () => {
    await openByLink(page, `room?id=${roomCalled('陪你睡着')}`)
    await seat(page, 2).click()
    await expect(seat(page, 2)).toHaveClass(/is-talking/)
  })
  await front(page).getByText('加载失败，点击重试').click()
  // The page may come just before the app is loaded anew.
  await expect(front(page).getByText('隐私政策').or(seat(page, 2))).toBeVisible()
  await openByLink(page, `room?id=${roomCalled('陪你睡着')}`)
  // Nobody has tapped the seat again: the light shows that it was kept, and that the voice is back
  // as well.
  await expect(seat(page, 2)).toHaveClass(/is-talking/)
  proxy.close()
})

test('pictures that are lost in two cuts, one soon after the other, come after the second', async ({
  page,
  baseURL,
}) => {
  const proxy = await openBehindProxy(page, baseURL!)
  proxy.break('silent')
  // As many as would take all connections that a browser opens to a host.
  await page.evaluate(() => {
    for (let at = 0; at < 8; at++) {
      const picture = document.body.appendChild(new Image(100, 100))
      // A different query for each makes eight separate requests out of one file.
      picture.src = `/assets/icons/main_logo_zh.svg?lost=${at}`
    }
  })
  await page.waitForTimeout(5000)
  proxy.mend()
  // The pictures themselves ask with the type image, so a fetch for one of them is the app
  // bringing it back. The second cut falls right into that attempt.
  await page.waitForRequest((request) => request.resourceType() === 'fetch' && request.url().includes('lost='))
  proxy.break('silent')
  await page.waitForTimeout(4000)
  proxy.mend()
  const isWhole = (pictures: Element[]) => (pictures as HTMLImageElement[]).every(({ complete }) => complete)
  await expect.poll(() => page.locator('body > img').evaluateAll(isWhole)).toBe(true)
  proxy.close()
})

test('who signs in while the line is silent sees all pictures soon, though some go over connections that died', async ({
  page,
  baseURL,
}) => {
  const proxy = await openProxy(() => Number(new URL(baseURL!).port))
  const { phone } = cloud.signIn({})
  await page.goto(proxy.url)
  await page.getByText('同意并进入').click()
  await page.getByText('其他号码登录').click()
  // All of the code but its last character, since the app signs in as soon as the code is whole.
  // The line falls silent first, and the last character then starts the sign-in on it.
  await typeNumberAndCode(page, phone, CODE.slice(0, -1))
  proxy.break('silent')
  await page.keyboard.type(CODE.slice(-1))
  await page.waitForTimeout(3000)
  proxy.mend()
  // Also found while something covers or hides the button: what counts is whether its picture has
  // come.
  const picture = page.getByRole('button', { name: '表情厨房', includeHidden: true }).locator('img')
  await expect(picture).toHaveJSProperty('complete', true)
  proxy.close()
})
