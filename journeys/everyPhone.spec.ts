/*
 * Plays the same journeys through the app once for each engine: in Chromium, and in those that
 * OTHER_ENGINES names. The open fixture starts the engine that the describe block has set, wraps
 * it in a Phone and closes it after the test. Journeys that do not go through the login form first
 * load a plain script from the app's origin, store a login there, and then open a page of the app.
 * The functions at the end are handed to phone.run; those that watch for something brief must be
 * started before the tap that causes it.
 */
import { writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { test as base, cloud, expect } from './journey'
import { CODE, keepOnDevice, linkTo, roomCalled } from './people'
import { openChromium } from './phones/chromium'
import { openFirefox } from './phones/firefox'
import { Phone, type WindowKind } from './phones/Phone'
import { openWebKit } from './phones/webkit'

type EngineName = 'chromium' | 'firefox' | 'webkit'

/**
 * A test gets a function and not a phone, so it chooses the kind of window itself, and no phone
 * starts until it asks.
 */
const test = base.extend<{ engine: EngineName; open: (kind?: WindowKind) => Promise<Phone> }>({
  engine: ['chromium', { option: true }],
  async open({ engine, browser }, use, test) {
    const phones: Phone[] = []
    await use(async (kind = {}) => {
      // The entries are functions, so that just the chosen engine is started.
      const opened = {
        chromium: () => openChromium(browser),
        firefox: () => openFirefox(kind),
        webkit: () => openWebKit(kind),
      }
      const phone = new Phone(await opened[engine]())
      phones.push(phone)
      return phone
    })
    for (const phone of phones) {
      // The test body has ended here, so its errors are known. The picture has to be taken before
      // the phone is closed.
      if (test.errors.length > 0) writeFileSync(test.outputPath('phone.png'), await phone.photograph())
      await phone.close()
    }
  },
})

/**
 * Each tab with words that must be seen once it is tapped. The order counts: the first journey
 * goes on from the last tab, 我的.
 */
const TABS = { 派对: '派对榜', 广场: '发布动态', 消息: '搜索', 我的: '编辑资料' }

/**
 * Unset or empty gives no others, as the empty part is filtered out; 'firefox,webkit' gives three
 * describe blocks. The cast checks nothing: an unknown name fails when open looks it up.
 */
const others = process.env.OTHER_ENGINES?.split(',').filter(Boolean) ?? []
for (const engine of ['chromium', ...others] as EngineName[]) {
  test.describe(engine, () => {
    test.use({ engine })

    test('one signs in, looks around, leaves, and finds all as it was', async ({ open, baseURL }) => {
      const { phone: number } = cloud.signIn({})
      const phone = await open()
      await phone.go(baseURL!)
      await phone.tap('同意并进入')
      await phone.tap('其他号码登录')
      await phone.tap('[role=checkbox]')
      await phone.tap('手机号登录')
      await phone.tap('请输入手机号')
      await phone.type(number)
      await phone.tap('下一步')
      await phone.tap('请输入验证码')
      await phone.type(CODE)
      await phone.tap('我知道了')
      await phone.tap('关闭')
      for (const [tab, part] of Object.entries(TABS)) {
        await phone.tap(tab)
        await phone.see(part)
      }
      // Fonts are not equally high everywhere: what is there as a whole must not offer to unfold.
      expect(await phone.run(() => document.getElementById('app')!.textContent)).not.toContain('展开')
      await phone.tap('关系')
      await phone.see('邀请CP')
      await phone.tap('装扮中心')
      await phone.see('星河')
      await phone.back()
      await phone.tap('编辑资料')
      await phone.tap('个性签名')
      await phone.see('[aria-label="个性签名"]')
      expect(await phone.run(() => document.querySelector('textarea')!.clientHeight)).toBe(72)
      // Two pages were opened one above the other, so it takes two steps back to reach the tabs
      // again.
      await phone.back()
      await phone.back()
      await phone.tap('消息')
      await phone.tap('搜索')
      await phone.see('取消')
      await phone.back()
      await phone.tap('首页')
      await phone.tap('热气球')
      await phone.see('立即回复')

      // The same server under another host name is another origin, so going there really leaves
      // the app.
      const elsewhere = `${baseURL!.replace('localhost', '127.0.0.1')}/levels`
      await phone.go(elsewhere)
      await phone.go(baseURL!)
      await phone.see('缘分速配')
      // This time the app is reached through the history, where a browser may revive the old page
      // instead of loading it. The login has to hold either way.
      await phone.go(elsewhere)
      await phone.back()
      await phone.tap('我的')
      await phone.see('编辑资料')
      await phone.reload()
      await phone.see('缘分速配')
    })

    test('who has signed out elsewhere finds no login by going back', async ({ open, baseURL }) => {
      const phone = await open()
      // A script opened as a page is merely shown, so the login can be stored for this origin
      // before any code of the app runs.
      await phone.go(`${baseURL}/pelmo.js`)
      await phone.run(keepOnDevice, cloud.signIn({}).stored)
      await phone.go(baseURL!)
      await phone.see('缘分速配')
      await phone.go(`${baseURL}/pelmo.js`)
      // The storage is shared by the whole origin, so this signs out behind the back of the app's
      // page, which now lies in the history. A page revived from there must notice it too.
      await phone.run(() => localStorage.removeItem('pelmo/user_tokennull'))
      await phone.back()
      await phone.see('其他号码登录')
    })

    test('a private window sends words, a photo and a voice', async ({ open, baseURL }) => {
      const [mei, bo] = [cloud.signIn({ nickname: '小荷' }), cloud.signIn({ nickname: '阿远' })]
      cloud.tell('closer', mei.id, bo.id, 20)
      // Long enough that the chat cuts it and offers to unfold it, which partOfLine needs.
      cloud.tell('message', bo.id, mei.id, 'text', '早'.repeat(900))
      const phone = await open({ isPrivate: true })
      await phone.go(`${baseURL}/pelmo.js`)
      await phone.run(keepOnDevice, mei.stored)
      await phone.go(baseURL + linkTo(`chatDetails?id=${bo.id}`))
      await phone.see('展开')
      expect(await phone.run(partOfLine)).toBeLessThan(0.1)
      await phone.tap('更多功能')
      await phone.choose('照片', resolve('public/assets/icons/home_512.png'))
      await phone.see('查看图片')
      await phone.tap('语音')
      if (engine !== 'chromium') {
        // They do not tell that it was allowed: so the app asks first.
        await phone.tap('按住说话')
        await phone.tap('确认')
      }
      // A busy machine opens its microphone late: whoever has let go by then holds it longer.
      const isSaid = () => phone.run(() => document.querySelector('[aria-label^="播放语音"]') !== null)
      let heldMs = 1500
      await expect(async () => {
        // Doubled before it is used: the first try holds for 3000 ms, the next for 6000, then
        // 12000.
        await phone.tap('按住说话', (heldMs *= 2))
        await expect.poll(isSaid, { timeout: 5000 }).toBe(true)
      }).toPass()
      // The observer reports just what changes after it was set up, so it has to be there before
      // the voice is tapped.
      await phone.run(noteInTitle, '[aria-label^="停止"]')
      await phone.tap('[aria-label^="播放语音"]')
      await expect.poll(() => phone.run(() => document.title)).toBe('停止')
      expect(await phone.run(kindOfVoice)).toMatch(/mp4|wav/) // what every phone plays
      await phone.tap('键盘')
      await phone.tap('想和Ta说点什么？')
      await phone.type('hello')
      await phone.tap('发送')
      await phone.see('hello')
    })

    test('a long moment is seen whole, and stands still under whoever writes in its middle', async ({
      open,
      baseURL,
    }) => {
      const phone = await open()
      await phone.go(`${baseURL}/pelmo.js`)
      await phone.run(keepOnDevice, cloud.signIn({}).stored)
      await phone.go(baseURL!)
      await phone.tap('广场')
      await phone.tap('发布动态')
      await phone.tap('记录下这个瞬间，你的心情和想法吧～')
      // Inserted as one edit at the caret, with the input event that typing gives: 50 times two
      // characters makes 100.
      await phone.run(() => document.execCommand('insertText', false, '星\n'.repeat(50)))
      // Zero means that the text box has grown to its whole text and does not scroll within
      // itself.
      const hidden = () => phone.run(() => document.activeElement!.scrollHeight - document.activeElement!.clientHeight)
      await expect.poll(hidden).toBe(0)
      await phone.run(() => {
        const box = document.activeElement as HTMLTextAreaElement
        // 60 characters are 30 lines of two, so the caret stands at the start of the 31st.
        box.setSelectionRange(60, 60)
        box.parentElement!.parentElement!.scrollTop = 300
      })
      await phone.type('x')
      // 100 characters and the x. Waiting for the count shows that the app has dealt with the
      // input before the scroll position is read.
      await expect.poll(() => phone.run(() => document.getElementById('app')!.textContent)).toContain('101/1500')
      expect(await phone.run(() => document.activeElement!.parentElement!.parentElement!.scrollTop)).toBe(300)
    })

    test('a gift plays its video, and one takes a seat in a room', async ({ open, baseURL }) => {
      const { stored } = cloud.signIn({ nickname: '小梅' })
      const phone = await open()
      await phone.go(`${baseURL}/pelmo.js`)
      await phone.run(keepOnDevice, stored)
      // The app gives up a video that a very busy machine has not begun after 20 s.
      await expect(async () => {
        // Each try loads the page anew, which also removes the watcher and the mark of the try
        // before.
        await phone.go(baseURL + linkTo('chatDetails?id=10002&operation=2'))
        await phone.tap('玫瑰')
        await phone.run(noteDrawing, '[data-name="gift_effect"]')
        await phone.tap('赠送')
        await phone.see('[data-is-drawn]')
      }).toPass()

      await phone.go(baseURL + linkTo(`room?id=${roomCalled('深夜电台')}`))
      await phone.tap('点击上麦')
      await phone.see('下麦')
      // Somebody is heard. Debian's WebKit has no WebRTC.
      if (engine !== 'webkit') await phone.see('.is-talking')
    })
  })
}

/** Runs in the page: how much of one more line a cut text shows. */
function partOfLine() {
  const words = [...document.querySelectorAll('p')].find((one) => one.textContent.startsWith('早早'))!
  const all = document.createRange()
  all.selectNodeContents(words)
  // A range over wrapped text has a rectangle for each line, so the tops of the first two tell how
  // far apart lines are.
  const [first, second] = all.getClientRects()
  const lines = words.clientHeight / (second!.top - first!.top)
  return Math.abs(lines - Math.round(lines))
}

/** Runs in the page. A voice may be over before a busy machine looks whether it plays. */
function noteInTitle(selector: string) {
  const look = () => {
    if (document.querySelector(selector)) document.title = '停止'
  }
  // Attributes are watched as well, since a button may change its label without being replaced.
  // The title is not set back, so it still tells of a voice that has ended.
  new MutationObserver(look).observe(document.body, { subtree: true, childList: true, attributes: true })
}

/** Runs in the page. */
async function kindOfVoice() {
  // Has no limit of its own: if no sound is ever loaded, the test's timeout ends it.
  for (;;) {
    // It is listed once it has come as a whole: it may play before.
    const sent = performance.getEntriesByType('resource').find(({ name }) => name.includes('/sound/'))
    if (sent) return (await fetch(sent.name)).headers.get('content-type')
    await new Promise(requestAnimationFrame)
  }
}

/** Runs in the page. A short video may be over before a busy machine looks whether it plays. */
function noteDrawing(selector: string) {
  const copy = new OffscreenCanvas(40, 40).getContext('2d')!
  const look = () => {
    const canvas = document.querySelector<HTMLCanvasElement>(selector)
    if (canvas) copy.drawImage(canvas, 0, 0, 40, 40)
    // The bytes include opacity, so even a black picture counts once it is not transparent. The
    // copy is looked at even when the canvas has gone.
    if (copy.getImageData(0, 0, 40, 40).data.some((part) => part > 0)) document.body.dataset.isDrawn = ''
    else requestAnimationFrame(look)
  }
  look()
}
