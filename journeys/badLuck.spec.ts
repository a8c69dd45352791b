/*
 * Puts the app through hasty fingers, late answers, a lost network, missing code and errors while
 * drawing. Most tests set up the trouble first, by holding or faking a request or by changing
 * something in the page, then act as a person would and check what is in front. Where nothing
 * should happen, a short wait gives the unwanted effect time to show before the check. Notices are
 * awaited from before the act that brings them, as they may be gone soon after.
 */
import type { Page } from '@playwright/test'
import { Square } from '../cloud/moments/Square'
import { cloud, expect, test } from './journey'
import {
  choosePictures,
  front,
  linkTo,
  newPhone,
  openByLink,
  placeOf,
  roomCalled,
  signIn,
  slowAnimations,
  tapTwice,
  untilSaid,
} from './people'

test('quick fingers and held keys do nothing twice', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('setting'))
  await tapTwice(page, front(page).getByRole('button', { name: '退出登录' }))
  // Time for a stray second tap to act on the dialog, which would then no longer be in front.
  await page.waitForTimeout(400)
  await expect(front(page)).toHaveAccessibleName('确定要退出登录吗？')
  await page.keyboard.press('Escape')
  // Closing the dialog gives the focus back to its button, and the two presses of Enter below
  // depend on that.
  await expect(front(page).getByRole('button', { name: '退出登录' })).toBeFocused()
  await Promise.all([page.keyboard.press('Enter'), page.keyboard.press('Enter')])
  await expect(page.getByRole('dialog')).toHaveCount(1)

  // "Cancel" stands right over the button that leads to the chat.
  await page.goto(linkTo('personal?id=10006'))
  await front(page).locator('header').getByRole('button', { name: '更多' }).click()
  await tapTwice(page, front(page).getByText('取消'))
  await page.waitForTimeout(400)
  await expect(front(page)).toHaveAttribute('data-name', '/personal?id=10006')

  const sent: string[] = []
  // The request is held for half a second so that the later presses of Enter fall while it is
  // still on its way.
  await page.route('**/common/feedback', async (route) => {
    sent.push(route.request().method())
    await page.waitForTimeout(500)
    await route.continue()
  })
  await page.goto(linkTo('feedback'))
  await front(page).getByRole('textbox').fill('希望有夜间模式')
  await front(page).getByRole('button', { name: '提交' }).focus()
  const isSent = untilSaid(page, '反馈成功')
  for (let times = 0; times < 4; times++) await page.keyboard.press('Enter')
  await isSent
  expect(sent).toEqual(['POST'])
})

test('who taps twice publishes once, also where the first is refused between the taps', async ({ page }) => {
  await signIn(page)
  let count = 0
  // The refusal is made up here and the server is not asked, so the counter tells how often the
  // app tried.
  await page.route('**/moment/create', async (route) => {
    count++
    await route.fulfill({ json: { status: 1, message: '出错了' } })
  })
  await page.goto(linkTo('publishMoment'))
  await front(page).getByRole('textbox').fill('今天的云很好看')
  const isRefused = untilSaid(page, '出错了')
  // The refusal comes between the two taps, when the button could already be free again; the
  // second tap must still not publish.
  await tapTwice(page, front(page).getByRole('button', { name: '发布', exact: true }), () => isRefused)
  expect(count).toBe(1)
  // A tap made later on purpose has to go through, so the protection against double taps may not
  // lock the button for good.
  await front(page).getByRole('button', { name: '发布', exact: true }).tap()
  await expect.poll(() => count).toBe(2)
})

test('a quick finger thanks and invites once, though the button means something else by then', async ({ browser }) => {
  // The second tap waits until the button bears its new name, the moment at which it would do the
  // other thing.
  const tapUntil = (page: Page, name: string, then: string) =>
    tapTwice(page, front(page).getByRole('button', { name, exact: true }).first(), () =>
      expect(front(page).getByRole('button', { name: then, exact: true }).first()).toBeVisible(),
    )
  const { page: liked } = await newPhone(browser, { phone: '13800000005' })
  await liked.goto(linkTo('interactMessage'))
  await tapUntil(liked, '感谢', '消息')
  // Had the second tap followed the new meaning 消息, another page would be in front.
  await expect(front(liked)).toHaveAttribute('data-name', '/interactMessage')

  const { page, id } = await newPhone(browser)
  const { page: friend, id: friendId } = await newPhone(browser)
  cloud.befriend(id, friendId)
  await page.goto(linkTo(`room?id=${roomCalled('小满的交友房')}`))
  await expect(front(page, '/room')).toBeVisible()
  await openByLink(page, 'inviteList')
  await front(page, '/inviteList').getByRole('tab', { name: '关注' }).click()
  await tapUntil(page, '邀请', '已邀请')
  await friend.goto('/')
  // The name begins with the unread count. The word boundary lets 1 pass but not 12, so a second
  // invitation would show.
  await expect(friend.getByRole('tab', { name: /消息/ })).toHaveAccessibleName(/^1\b/)
})

test('a second tap that a slow phone passes on late touches nothing on the page that the first has opened', async ({
  page,
}) => {
  await signIn(page)
  await page.goto(linkTo('main?subPage=party'))
  await tapTwice(page, front(page).getByRole('button', { name: '小满的交友房' }), async () => {
    await expect(front(page)).toHaveAttribute('data-name', /^\/room/)
    // The listener is set once the room is in front, so the first tap is not counted. It listens
    // in the capture phase on the window, and so sees a click before handlers further down can
    // stop it.
    await page.evaluate(() => addEventListener('click', () => (document.body.dataset.taps = 'came'), true))
  })
  const body = page.locator('body')
  await expect(body).not.toHaveAttribute('data-taps')
  await page.waitForTimeout(400)
  // A later tap must leave the mark. This shows that the listener works and that the room is not
  // deaf for good; without it the missing mark above would prove little.
  await front(page).getByRole('button', { name: '更多' }).tap()
  await expect(body).toHaveAttribute('data-taps', 'came')
})

test('an impatient finger does not close what it has just opened', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('vipBuy'))
  const buy = front(page).getByRole('button', { name: '立即购买' })
  // Measured before the dialog opens, since the second click has to land where the button was.
  const { x, y } = await placeOf(buy)
  // Slow animations keep the dialog on its way in while the second click comes.
  await slowAnimations(page)
  await buy.click()
  await expect(front(page)).toHaveAccessibleName('确认开通')
  await page.mouse.click(x + 20, y + 20)
  await expect(front(page)).toHaveAccessibleName('确认开通')
})

test('a carrier that answers late does not push its page over another one', async ({ page }) => {
  let answer = () => {}
  // A promise runs its function at once, so `answer` is already the real one when the route or the
  // test needs it.
  const isDue = new Promise<void>((go) => (answer = go))
  await page.route('**/carrier/number*', async (route) => {
    await isDue
    await route.continue()
  })
  await page.goto('/')
  await page.getByText('同意并进入').click()
  await page.getByRole('checkbox', { name: '阅读并同意' }).click()
  await page.getByText('手机号登录').click()
  // Listened for before the answer is let go, or it could slip by unseen.
  const answered = page.waitForResponse('**/carrier/number*')
  answer()
  await answered
  // Time for the late page to push itself in front, if it were going to.
  await page.waitForTimeout(300)
  await expect(page.getByText('一键登录')).toBeHidden()
  await expect(page.getByRole('textbox', { name: '请输入手机号' })).toBeFocused()
})

test('photos outlive a second tab, and what is no picture is refused', async ({ page, context }) => {
  await signIn(page)
  await page.goto(linkTo('settingMinePhotos'))
  const add = front(page).getByRole('button', { name: '添加' })
  // An empty buffer stands for a file that is no picture.
  await Promise.all([untilSaid(page, '有图片无法使用，请换一张'), choosePictures(page, add, Buffer.alloc(0))])
  await choosePictures(page, add, await page.screenshot())
  // One photo in all: the refused file has left no empty place behind.
  await expect(front(page).getByRole('button', { name: '照片' })).toHaveCount(1)
  // A tab of the same context shares the stored data, and it starts while the photo is still
  // unsaved. The save below shows that its start has not cleared the photo away.
  const other = await context.newPage()
  await other.goto('/')
  await other.getByRole('tab', { name: '首页' }).waitFor()
  await Promise.all([untilSaid(page, '保存成功'), front(page).getByRole('button', { name: '保存' }).click()])
})

test('a page that cannot be fetched says so, leads back, and opens once there is a network', async ({
  page,
  context,
}) => {
  await signIn(page)
  await page.goto('/')
  const edit = () => front(page).getByRole('button', { name: '编辑资料' }).click()
  await page.getByRole('tab', { name: '我的' }).click()
  // The tab has to be drawn while there is still a network, as the button is needed offline.
  await front(page).getByRole('button', { name: '编辑资料' }).waitFor()
  await context.setOffline(true)
  await edit()
  await front(page).getByRole('button', { name: '返回' }).click()
  // Asked a second time, the page must show its failure again; a failed load that was remembered
  // badly could leave nothing to see.
  await edit()
  await expect(front(page)).toHaveText('加载失败，点击重试')
  // Nobody taps here: the page has to load by itself once the network is back.
  await context.setOffline(false)
  await expect(front(page).getByRole('heading', { name: '编辑资料' })).toBeVisible()
})

test('a page whose code went with an older version leads to the newest one', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  let isOld = true
  await page.route('**/code/SettingsPage*', (request) =>
    isOld ? request.fulfill({ status: 404 }) : request.continue(),
  )
  await openByLink(page, 'setting')
  // The code is still missing, so trying again ends in the same message.
  await front(page).getByText('加载失败，点击重试').click()
  await expect(front(page)).toHaveText('加载失败，点击重试')
  // Only a fresh load of the document makes the code available. Repeating the request from the
  // running app would get 404 again.
  page.on('request', (request) => {
    if (request.isNavigationRequest()) isOld = false
  })
  // Until now the start page named the script that is already running. From here on it names
  // another, which is how a newer version can be told.
  await page.route('/', async (request) => {
    const newest = (await (await request.fetch()).text()).replace('/code/index-', '/code/index-newer-')
    await request.fulfill({ body: newest, contentType: 'text/html' })
  })
  await front(page).getByText('加载失败，点击重试').click()
  await expect(front(page).getByText('退出登录')).toBeVisible()
})

test('a page that cannot be drawn says so and leads back, and the rest of the app goes on', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  const turnMonths = (isBroken: boolean) =>
    page.evaluate((broken) => {
      const dates = Date.prototype as { getMonth(): number; kept?: () => number }
      // The true function is kept once. On the call that mends, `getMonth` is already the failing
      // one, and a plain assignment would keep that instead.
      dates.kept ??= dates.getMonth
      const fail = () => {
        throw new Error('no such month')
      }
      dates.getMonth = broken ? fail : dates.kept
    }, isBroken)
  const open = () => openByLink(page, 'personal?id=10006')
  await turnMonths(true)
  await open()
  await expect(front(page)).toHaveText('加载失败，点击重试')
  await front(page).getByRole('button', { name: '返回' }).click()
  // The tab still answers, so the error has stayed within the page that could not be drawn.
  await page.getByRole('tab', { name: '我的' }).click()
  // Opened again while still broken, the page fails the same way; once the months are mended, a
  // tap on the message is enough to draw it.
  await open()
  await expect(front(page)).toHaveText('加载失败，点击重试')
  await turnMonths(false)
  await front(page).getByText('加载失败，点击重试').click()
  await expect(front(page).getByText('一颗柠檬')).toBeVisible()
})

test('a row that cannot be drawn is left out, and the rest of the list shows', async ({ browser }) => {
  const { page, id } = await newPhone(browser)
  const longAgo = Date.UTC(2015, 5, 15)
  cloud.change((world) => {
    const square = new Square(world)
    const now = Date.now()
    // The profile shows the last published first, whatever the time in `at`. The old one is third
    // of four, so it becomes the second row, `nth(1)`.
    for (const at of [now, now, longAgo, now]) square.publish({ by: id, at, text: '今天的云', pictures: [] })
  })
  await page.goto('/')
  // The change lives in this document alone, so the profile is opened by a link within the app and
  // not by a new load. The time is handed over because the function runs in the browser and cannot
  // see the test's variables.
  await page.evaluate((broken) => {
    const { getMonth } = Date.prototype
    // A plain function and not an arrow, since `this` has to be the date that is asked.
    Date.prototype.getMonth = function () {
      if (this.getTime() === broken) throw new Error('no such month')
      return getMonth.call(this)
    }
  }, longAgo)
  await openByLink(page, `personal?id=${id}`)
  const rows = front(page).locator('.list-row')
  // The last row is awaited first: with all four there, an empty second row means it was left out
  // and not merely late.
  await expect(rows.nth(3)).toContainText('今天的云')
  await expect(rows.first()).toContainText('今天的云')
  await expect(rows.nth(1)).toBeEmpty()
})

test('in a tab of its own the app goes back page by page, also for quick fingers and after one "back" too many', async ({
  page,
  context,
}) => {
  await signIn(page)
  await page.goto('/')
  const opened = context.waitForEvent('page')
  // The new tab begins with a history of its own, with no page of the app behind it.
  await page.evaluate(() => void open('/', '_blank', 'noopener'))
  const own = await opened
  const back = () => own.evaluate(() => history.back())
  await own.getByRole('tab', { name: '首页' }).waitFor()
  // There is nothing to go back to here. The app must survive this and still keep its order for
  // the pages opened next.
  await back()
  await own.waitForTimeout(300)
  await openByLink(own, 'setting')
  await front(own).getByText('退出登录').waitFor()
  await back()
  await expect(front(own).getByRole('tab', { name: '首页' })).toBeVisible()

  // Two at once, quicker than the app is told of the first: it goes back twice, and stays open.
  await own.getByRole('tab', { name: '我的' }).click()
  await openByLink(own, 'setting')
  await front(own).getByText('退出登录').click()
  await own.locator('.layer[data-look="dialog"]').waitFor()
  // Main, settings and dialog lie on each other. Both steps start in one go, before the app hears
  // of the first, and have to end on main, not outside the app.
  await own.evaluate(() => {
    history.back()
    history.back()
  })
  await expect(front(own).getByRole('tab', { name: '首页' })).toBeVisible()
})
