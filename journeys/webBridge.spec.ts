/*
 * Drives web pages that the app shows in an iframe and checks what they can get from it. A page of
 * ours gets account data, server calls, pictures and sound; a page from another origin only shows;
 * the app's own address fails to load in the frame; and a recorded voice is submitted for a
 * result. Each journey signs in first, opens its page by a link and then works through `inside`,
 * so most steps run in the frame while the checks on layers and header run in the app around it.
 */
import { serve } from '@hono/node-server'
import type { Page } from '@playwright/test'
import { Hono } from 'hono'
import { expect, test } from './journey'
import { choosePictures, front, linkTo, openByLink, signIn, untilSeen } from './people'

/**
 * A frame locator is lazy: it looks for the iframe at each use, so it goes on working after the
 * frame has loaded another page.
 */
const inside = (page: Page) => front(page).frameLocator('iframe')
const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)

/** Who stops at once has said nothing: there would be no file. */
const hasRecorded = (page: Page) =>
  inside(page)
    .locator('#events')
    .evaluate(
      () =>
        new Promise<void>((done) => {
          // Runs in the frame, where the page's own `pelmo` lives. The promise settles at the
          // first report with a size above 0; a report of 0 bytes leaves it waiting.
          const { pelmo } = globalThis as unknown as { pelmo: Record<string, (now: { fileSize: number }) => void> }
          pelmo.onAudioRecordProgress = ({ fileSize }) => fileSize > 0 && done()
        }),
    )

test('a page of ours knows who one is, asks the server, and works with pictures and sound', async ({ page }) => {
  await signIn(page, { nickname: '小雨' })
  await page.goto('/')
  await openByLink(page, 'web?url=/pages/tryout')
  const answer = inside(page).locator('#answer')
  // Exact, because role names otherwise match by substring and without regard to case.
  const ask = (name: string) => inside(page).getByRole('button', { name, exact: true }).click()
  // Presses one button and then waits for each part in turn, so the parts may stand in any order
  // in the answer.
  const expectAnswer = async (name: string, ...parts: (string | RegExp)[]) => {
    await ask(name)
    for (const part of parts) await expect(answer).toContainText(part)
  }

  await expectAnswer('getUserInfo', '"nickname": "小雨"')
  await expectAnswer('getUserToken', 'im_token')
  await expectAnswer('httpGet', '"success": true', '唱歌')
  await expectAnswer('httpPost', '"success": false', '已绑定手机号')
  await expectAnswer('requestMultiplePermissions', '"photos": true', '"storage": true')
  await expectAnswer('checkPermission', '"isGranted": false')
  // The app knows a file only if it gave it to the page.
  await expectAnswer('uploadFile', '缺少文件路径或数据')

  // The upload just before was refused for want of a file. Picking one picture is what lets the
  // same button succeed next.
  await choosePictures(page, inside(page).getByRole('button', { name: 'pickImages' }), PIXEL)
  await expect(answer).toContainText('"count": 1')
  await expectAnswer('uploadFile', '"success": true', '/files/media/app/image/')
  // The wait begins before the tap that causes the download; begun after it, it could miss the
  // event.
  const saved = page.waitForEvent('download')
  await expectAnswer('saveImageToGallery', '保存成功')
  expect((await saved).suggestedFilename()).toMatch(/\.png$/)

  await expectAnswer('startAudioRecord', '"success": true')
  await expect(inside(page).locator('#events')).toContainText('"recording"')
  await hasRecorded(page)
  await expectAnswer('stopAudioRecord', '"success": true')
  await expectAnswer('playLocalAudio', '本地音频已加载')

  // What a page has opened or started ends with it.
  await Promise.all([untilSeen(page, '[data-name="loading"]'), ask('showLoadingSync')])
  // Nothing has asked to hide the loading layer, so a count of 0 after going back shows that it
  // went with the page.
  await page.goBack()
  await expect(page.locator('[data-name="loading"]')).toHaveCount(0)
})

/** A stranger's page that tries to reach the app, and shows what it got. */
const STRANGER = `<body><pre id="got"></pre><script>
const note = (text) => { got.textContent += text + '\\n' }
addEventListener('message', ({ data, ports }) => note('heard ' + JSON.stringify(data) + ports.length))
try { note('read ' + parent.document.title) } catch { note('kept out') }
try { note('stored ' + localStorage.length) } catch { note('no store') }
parent.postMessage('hello', '*')
parent.postMessage('pelmo://setting', '*')
navigator.mediaDevices.getUserMedia({ audio: true }).then(() => note('listens'), () => note('deaf'))
const ours = document.createElement('iframe')
ours.src = new URLSearchParams(location.search).get('ours')
ours.onload = () => { ours.contentWindow.postMessage('hello', '*'); note('framed') }
document.body.append(ours)
</script>`

test('a stranger’s page only shows, also where a page of ours leads to it', async ({ page, baseURL }) => {
  const site = new Hono().get('*', (c) => c.html(STRANGER))
  // Port 0 lets the system choose a free port, which is read back below. Another port makes
  // another origin, even on the same host.
  const server = serve({ fetch: site.fetch, port: 0 })
  const { port } = server.address() as { port: number }
  // Same server under another host name, which the browser takes for another origin than the
  // app's.
  const ours = `${baseURL!.replace('localhost', '127.0.0.1')}/levels`
  const address = `http://localhost:${port}/?ours=${encodeURIComponent(ours)}`
  const expectNothing = async () => {
    // Two frames deep: the stranger's page sits in a frame within the app's frame.
    const got = inside(page).frameLocator('iframe').locator('#got')
    await expect(got).toContainText('framed')
    await expect(got).toContainText('deaf')
    // Anchored at both ends, so a single "heard", "read" or "stored" line fails it. The waits
    // above let the two late notes arrive first; they race each other, hence both orders.
    await expect(got).toHaveText(/^kept out\s+no store\s+(deaf\s+framed|framed\s+deaf)\s*$/)
    await expect(front(page).locator('header')).toContainText(`localhost:${port}`)
  }
  await signIn(page)
  await page.goto('/')
  // Encoded a second time, so that `ours` stays a parameter of the stranger's address and does not
  // become one of the app's link.
  await openByLink(page, `web?url=${encodeURIComponent(address)}`)
  await expectNothing()
  await front(page).getByRole('button', { name: '返回' }).click()

  await openByLink(page, 'web?url=/pages/tryout')
  await inside(page)
    .getByRole('link', { name: 'example.org' })
    .evaluate((link, href) => link.setAttribute('href', href), address)
  await inside(page).getByRole('link', { name: 'example.org' }).click()
  await expectNothing()
  await front(page).getByRole('button', { name: '返回' }).click()
  // Having led to a stranger costs our page nothing: back on it, the bridge still answers.
  await inside(page).getByRole('button', { name: 'getUserToken' }).click()
  await expect(inside(page).locator('#answer')).toContainText('im_token')
  server.close()
})

test('the app’s own address opens in no frame that could read the app', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('web?url=/pages/tryout'))
  const frame = inside(page).locator('body')
  for (const path of ['/', '/levels']) {
    // Evaluated in the frame, so it is the frame and not the app that heads for the address.
    await frame.evaluate((_, url) => location.replace(url), new URL(path, page.url()).href)
    // Chromium shows a refused frame as its own error page. Polled, because the navigation goes on
    // after `evaluate` has returned.
    await expect.poll(() => page.frames().at(-1)!.url()).toMatch(/^chrome-error/)
    await page.goBack()
    await openByLink(page, 'web?url=/pages/tryout')
    // The next round replaces the frame's location, so the page must have loaded by then.
    await frame.getByText('window.pelmo').waitFor()
  }
})

test('somebody reads a line aloud, hears it and learns what the voice is like', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await openByLink(page, 'web?url=/voice-assessment/start')
  await inside(page).getByRole('button', { name: '开始录音' }).click()
  // Lets the recording reach two seconds: 1″ does not match, while 2″ to 9″ and two digits such as
  // 10″ do.
  await expect(inside(page).locator('#time')).toHaveText(/^([2-9]|\d\d)″$/)
  await inside(page).getByRole('button', { name: '读完了' }).click()
  await inside(page).getByRole('button', { name: '试听' }).click()
  await inside(page).getByRole('button', { name: '提交' }).click()
  await inside(page).getByText('你的声音像').waitFor()
  await inside(page).getByRole('button', { name: '去听听他们的声音' }).click()
  await expect(page.locator('.layer[data-name^="/web"]')).toHaveCount(0)
})
