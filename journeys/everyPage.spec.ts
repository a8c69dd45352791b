/*
 * Opens the app's pages by link, taps through them and judges what is shown: faults that `axe`
 * finds, Chinese left over in English, and controls that nobody can reach. Lists of stops go
 * through `walk`, which has `look` wait for a page to come to rest and hand it to `judge`. Another
 * group of tests holds back or refuses the server's answers and compares the texts and their
 * places with those of the finished page. `open` has to come before any judging, as it brings
 * `axe` into the page. Most checks are soft, so one run reports the faults of many pages.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { Page, Request } from '@playwright/test'
import type { AppText } from '../src/core/translations'
import { translationTable } from '../src/core/translations/translationTable'
import { chatKinds } from '../src/models/chatKinds'
import { cloud, expect, test } from './journey'
import { CODE, front, openByLink, roomCalled, signIn } from './people'

// `LOOK=ja:320x568 npm test -- journeys everyPage` puts a picture of each into `test-results/look`.
const [language = 'en', size = '375x553'] = process.env.LOOK?.split(':') ?? []
/**
 * `375x553` gives a width of 375 and a height of 553. A `LOOK` without a colon names only the
 * language and keeps this size.
 */
const [width = 0, height = 0] = size.split('x').map(Number)
test.use({ locale: { en: 'en-US', ja: 'ja-JP' }[language] ?? 'zh-CN', viewport: { width, height } })

/**
 * The Chinese text is itself the key of the table; its row holds English at 0 and the other
 * language at 1.
 */
const say = (text: AppText) => (language === 'zh' ? text : translationTable[text][language === 'en' ? 0 : 1])

/** A link to open, and what is tapped there, in this order. */
type Stop = readonly [link: string, ...taps: AppText[]]

/**
 * Taps add up: a link with three taps is looked at four times, once as opened and once after each
 * tap. Where a link comes again, as `main?subPage=home` does, only what its taps open is looked at
 * anew.
 */
const own: readonly Stop[] = [
  ['main?subPage=home', '写一封信', '我想收到更多回复', '好哒，去升热气球～'],
  ['main?subPage=home', '缘分速配'],
  ['main?subPage=moments', '更多'],
  ['main?subPage=party', '一起玩'],
  ['main?subPage=message'],
  ['main?subPage=mine', '关系', '点击邀请'],
  ['main?subPage=mine', '更多', '其他设置', '退出登录'],
  ['main?subPage=mine', '更多', '其他设置', '申请注销'],
  ['safeSetting'],
  ['about', '投诉举报'],
  ['feedback'],
  ['blacklist'],
  ['settingMineInfo', '个性签名'],
  ['settingMineInfo', '生日'],
  ['settingMineInfo', '头像'],
  ['settingMinePhotos'],
  ['teenagerModeCreate', '开启青少年模式'],
  ['teenagerModeRetrievePwd'],
  ['soundCard', '更多'],
  ['newcomerSayhiSetting', '文字招呼'],
  ['develop'],
  ['storageManager', '添加'],
  ['systemNoticeList'],
  ['interactMessage'],
  ['newcomerList'],
  ['customerService'],
  ['followFansList'],
  ['mineRooms'],
  ['shop', '我的背包'],
  ['topupRecord'],
]

const others: readonly Stop[] = [
  ['personal?id=10014', '更多', '举报'],
  ['personal?id=10014&subpage=guard', '查看全部'],
  ['personal?id=10014&subpage=relation', '申请'],
  ['chatDetails?id=10014', '礼物', '数量'],
  ['chatDetails?id=10014', '关系', '申请成为 %'],
  ['chatDetails?id=10014', '亲密等级', '亲密规则'],
  ['chatDetails?id=10014', '更多功能'],
  ['chatDetails?id=10014', '桌球'],
  ['chatList'],
  ['newcomerList'],
  ['guardRank?uid=10001'],
  ['homeHandpick'],
  ['search'],
  ['publishMoment'],
]

const shops: readonly Stop[] = [
  ['topup'],
  ['vipBuy'],
  ['vip_buy_sheet'],
  ['app_review_mission_dialog'],
  ['missionCenter'],
  ['emojiKitchen'],
  ['web?url=/levels'],
]

/**
 * `room` alone leads to no particular room: the test puts a link with an id in its place. The bare
 * name still counts in the check that every route is looked at.
 */
const rooms: readonly Stop[] = [
  ['room', '在线用户'],
  ['room', '心愿任务'],
  ['room', '礼物'],
  ['room', '游戏中心'],
  ['room', '更多'],
  ['room', '聊一聊...'],
  ['room', '幸运树', '幸运商店', '金苹果'],
  ['room', '幸运树', '获取水滴'],
  ['room', '幸运树', '施肥', '好哒'],
  ['room', '房间设置', '房间管理', '房间黑名单'],
  ['room', '房间设置', '上麦模式'],
  ['room', '房间设置', '房间模式'],
  ['room', '房间设置', '邀请好友'],
]

test('one’s own pages speak the person’s language, and to a screen reader', async ({ page }) => {
  await enterAsXiaoman(page)
  await walk(page, own)
})

test('pages of people and chats do', async ({ page }) => {
  const me = await signIn(page, known)
  // The cloud is told before the app opens, so that the first load already finds the two people
  // close.
  cloud.tell('closer', me.id, 10014, 600)
  cloud.tell('rings', me.id, 1)
  await open(page)
  await walk(page, others)
})

test('pages where one pays and earns do', async ({ page }) => {
  await signIn(page, known)
  await open(page)
  await walk(page, shops)
})

/** What was drawn in a room. */
const draws: Stop = ['luckTreeRecord']

test('rooms do', async ({ page }) => {
  await enterAsXiaoman(page)
  // One more draw brings a box.
  cloud.tell('set', '13800000001', 'luck', 119)
  const link = `room?id=${roomCalled('小满的交友房')}`
  // Drops the bare `room` and keeps the taps: `['room', '礼物']` becomes the link with its id,
  // followed by `礼物`.
  await walk(page, [...rooms.map(([, ...taps]): Stop => [link, ...taps]), draws])
})

test('every kind of message does, and the nook of two people', async ({ page }) => {
  cloud.stopResidents() // they would answer the letter before it has been looked at
  const me = await signIn(page, known)
  cloud.tell('closer', me.id, 10014, 600)
  cloud.tell('rings', me.id, 1)
  await open(page)
  await walk(page, [['chatDetails?id=10014', '关系', '申请成为 %', '发送申请', '等待回应']])
  // The first walk ends with a request that still waits for a reply, while the next one begins at
  // the button to the nook; the wait lies between the two.
  cloud.wait(10)
  await walk(page, [
    ['chatDetails?id=10014', '去亲密小窝', '说明', '解除亲密关系'],
    ['personal?id=10014&subpage=relation'],
  ])
  // One message for each key of `chatKinds`, so a kind that is added there is looked at here
  // without further work.
  for (const kind of Object.keys(chatKinds)) cloud.tell('message', 10014, me.id, kind)
  await openByLink(page, 'chatDetails?id=10014')
  const list = front(page).locator('.growing-list')
  await list.getByRole('button').last().waitFor()
  // Goes from the lower part of the list to its top: at a height of 2000 px it scrolls to 1500,
  // 1000, 500 and 0.
  for (const part of [3, 2, 1, 0]) {
    await list.evaluate((element, part) => element.scrollTo(0, (element.scrollHeight * part) / 4), part)
    await look(page, `messages ${part}`)
  }
})

test('who is held back reads why', async ({ page }) => {
  await signIn(page, known)
  await open(page)
  await openByLink(page, 'teenagerModeCreate')
  await tap(page, '开启青少年模式')
  // Each title is where the digits lead, not where they are typed: the first round sets the code
  // and arrives at its confirmation, the second confirms it and arrives at the lock.
  for (const title of ['确认密码', '青少年模式已开启'] as const) {
    await expect(front(page).getByRole('textbox')).toBeFocused()
    await page.keyboard.type('1234')
    await front(page)
      .getByRole('heading', { name: say(title) })
      .waitFor()
    await look(page, title)
  }
  await tap(page, '关闭青少年模式')
  await look(page, 'unlock')
  // Back from the field for the code to the lock itself, which has the button to log out.
  await page.goBack()
  await tap(page, '退出登录')
  await tap(page, '其他号码登录')
  await page.getByRole('checkbox').click()
  await tap(page, '手机号登录')
  await front(page).getByRole('textbox').fill('13800000003')
  await tap(page, '下一步')
  await front(page)
    .getByRole('textbox', { name: say('请输入验证码') })
    .pressSequentially(CODE)
  await page.locator('.layer[data-name="banned_dialog"]').waitFor()
  await look(page, 'banned')
  cloud.tell('force-update', 'on')
  await page.reload()
  await page.locator('.layer[data-name="force_update_dialog"]').waitFor()
  await look(page, 'update')
})

test('signing up does', async ({ page }) => {
  await open(page)
  await page.getByRole('main').waitFor()
  await look(page, 'gate')
  await tap(page, '同意并进入')
  await page.locator('.outside-page').waitFor()
  await look(page, 'one tap')
  await tap(page, '其他号码登录')
  await look(page, 'login')
  // Tapped before the box is ticked, which brings up the terms. They are declined, so the box has
  // to be ticked by hand before the next way to log in.
  await tap(page, '微信登录')
  await page.locator('.layer[data-name="user_agreement_accepted_dialog"]').waitFor()
  await look(page, 'terms')
  await tap(page, '暂不')
  await page.getByRole('checkbox').click()
  await tap(page, '手机号登录')
  await page.getByRole('textbox').fill('15900000001')
  await look(page, 'number')
  await tap(page, '下一步')
  await look(page, 'code')
  await page.getByRole('textbox').pressSequentially(CODE)
  await front(page).getByRole('radiogroup').waitFor()
  await look(page, 'register')
})

/** Pages and sheets that load something. The last step opens the one that is looked at. */
const loading = {
  'one’s own': [
    ['feedback'],
    ['blacklist'],
    ['settingMineInfo'],
    ['settingMinePhotos'],
    ['soundCard'],
    ['newcomerSayhiSetting'],
    ['missionCenter'],
    ['topup'],
    ['topupRecord'],
    ['vipBuy'],
    ['vip_buy_sheet'],
    ['shop'],
    ['emojiKitchen'],
    ['interactMessage'],
    ['newcomerList'],
    ['mineRooms'],
  ],
  'those of others': [
    ['personal?id=10014'],
    ['personal?id=10014&subpage=guard'],
    ['chatDetails?id=10015'],
    ['chatDetails?id=10014', '亲密等级'],
    ['momentDetail?id='],
    ['followFansList'],
    ['guardRank?uid=10023'],
    ['homeHandpick'],
  ],
  'in rooms': [
    ['room?id=', '在线用户'],
    ['room?id=', '游戏中心'],
    ['room?id=', '幸运树'],
    ['room?id=', '幸运树', '幸运商店'],
    ['room?id=', '房间设置', '邀请好友'],
  ],
} satisfies Record<string, Stop[]>

for (const [which, stops] of Object.entries(loading)) {
  // Each stop is visited twice. The first visit is read while answers are held, and again after
  // they have been refused; the second is read with all answers given. `faultsIn` then compares
  // the three.
  test(`nothing is said, and nothing moves, before the server has answered: ${which}`, async ({ page }) => {
    await signIn(page, { phone: '13800000001' })
    await open(page)
    const server = await standBefore(page)
    await openHome(page)
    // Whatever the home page asks has to be answered first, or it would be counted among the
    // requests of the first stop.
    await server.rest()
    const top = page.locator('.layer:not([inert], .is-leaving)').last()
    const ids = { room: roomCalled('小满的交友房'), momentDetail: momentOf(10005) }
    for (const [link, ...taps] of stops as readonly Stop[]) {
      // Only a link that ends in `?id=` gets an id from the table; `personal?id=10014` stays as it
      // is.
      const whole = link.replace(/(\w+)\?id=$/, (start, name: keyof typeof ids) => start + ids[name])
      const visit = async (answers: 'held' | 'given') => {
        // With taps, the link itself still gets its answers, since the buttons to tap may depend
        // on them. For `幸运树`, `幸运商店` only the requests after the second tap are held.
        server.answers = taps.length > 0 ? 'given' : answers
        await openPage(page, whole)
        for (const [at, text] of taps.entries()) {
          await server.rest()
          if (at === taps.length - 1) server.answers = answers
          // The name of the uppermost layer is noted before the tap, so that the texts are read
          // only after another layer has come to lie on top.
          const below = await top.getAttribute('data-name')
          await tap(page, text)
          await expect(top).not.toHaveAttribute('data-name', below!)
        }
        // Held requests stay open, so waiting for rest during that visit would run into the time
        // limit.
        if (answers === 'given') await server.rest()
        return readTexts(page, `${link} ${answers}`)
      }
      const early = await visit('held')
      await judge(page, `${link} held`)
      // This also lets go of the requests held so far, which then meet the refusal: the same visit
      // is read a second time without opening the page again.
      server.answers = 'refused'
      await server.rest()
      const refused = await readTexts(page, `${link} refused`)
      await openHome(page)
      const known = await visit('given')
      await openHome(page)
      expect.soft(faultsIn({ early, refused, known }), [link, ...taps].join(' ')).toEqual([])
    }
  })
}

test('nor does anything move on the tabs at a first start, on the smallest phone', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 })
  await signIn(page, { phone: '13800000001' })
  const server = await standBefore(page)
  server.answers = 'held'
  await open(page)
  // Notes for each tab where one thing below the changing content stands, so two rounds can be
  // compared as plain lists. Places are rounded to whole pixels.
  const findPlaces = async () => {
    const places: Record<string, number>[] = []
    for (const [tab, below] of [
      ['首页', page.getByRole('button', { name: say('遇见心动') })],
      ['派对', page.getByRole('button', { name: say('我的房间') })],
      ['一起玩', page.getByRole('button', { name: say('我的房间') })],
      ['广场', page.getByRole('button', { name: say('发布动态') })],
      ['消息', front(page).locator('time')],
      ['我的', page.getByRole('button', { name: say('福利中心') })],
    ] as const) {
      await page.getByRole('tab', { name: say(tab) }).click()
      const { x, y, width } = (await below.first().boundingBox())!
      places.push({ end: Math.round(x + width), y: Math.round(y) }) // a time grows to its left as it goes by
      await judge(page, tab)
    }
    return places
  }
  const early = await findPlaces()
  server.answers = 'given'
  await page.getByRole('button', { name: '80010001' }).waitFor()
  await server.rest()
  expect(await findPlaces()).toEqual(early)
})

/**
 * Sent as the message of each refused request and looked for by `faultsIn`, so both have to use
 * the same words.
 */
const REFUSAL = 'The server is having a rest'

type Texts = Awaited<ReturnType<typeof readTexts>>

/** What a page said, and where, before it had an answer, after a refusal, and once it knew. */
function faultsIn({ early, refused, known }: Record<'early' | 'refused' | 'known', Texts>) {
  const isIn = (texts: Texts, text: string) => texts.some((one) => one.text === text)
  // A text has moved only if it is still there later and every copy of it stands more than 4 px
  // away. From (20, 100) to (20, 103) is let pass, to (20, 110) is not; a text that is gone is
  // left to the next check.
  const moved = early.filter(({ text, x, y }) => {
    const now = known.filter((one) => one.text === text)
    return now.length > 0 && now.every((one) => Math.hypot(one.x - x, one.y - y) > 4)
  })
  // Whatever was said without an answer must still be said once the answer is known, apart from
  // the refusal and the button to try again.
  const untrue = [...early, ...refused].filter(
    ({ text }) => ![REFUSAL, say('点击重试')].includes(text) && !isIn(known, text),
  )
  // A page that shows everything despite the refusal owes no explanation; any other has to show
  // the server's message.
  const isWhole = known.every(({ text }) => isIn(refused, text))
  return [
    ...untrue.map(({ text }) => `untrue: ${text}`),
    ...moved.map(({ text }) => `moved: ${text}`),
    ...(isWhole || isIn(refused, REFUSAL) ? [] : ['does not say why something is missing']),
  ]
}

/** Holds the server's answers back, or refuses whatever the app asks. */
async function standBefore(page: Page) {
  // More of each page is in view.
  if (!process.env.LOOK) await page.setViewportSize({ width, height: 812 })
  let answers: 'given' | 'held' | 'refused' = 'given'
  let release = () => {}
  // Starts out settled, so requests pass at once until answers are held for the first time.
  let held = Promise.resolve()
  // A request waits for the promise that was current when it came, but reads `answers` only
  // afterwards. What was held can therefore still be refused.
  await page.route(/\/api\//, async (route) => {
    await held
    if (answers === 'refused') await route.fulfill({ json: { status: 1, msg: REFUSAL } })
    else await route.continue()
  })
  return {
    // The order matters: the new state is set before the waiting requests go on, because they read
    // it then. Only after that does a new promise hold those to come.
    set answers(next: typeof answers) {
      answers = next
      release()
      if (next === 'held') held = new Promise((go) => (release = go))
    },
    rest: watchAnswers(page),
  }
}

/** Gives a function that settles once everything has its answer, and shows it. */
function watchAnswers(page: Page) {
  // Holds the request objects themselves, so two requests for the same address count as two.
  const open = new Set<unknown>()
  page.on('request', (request) => {
    if (request.url().includes('/api/')) open.add(request)
  })
  // Failed requests have to be taken out as well, or a single aborted one would keep the page from
  // ever coming to rest.
  for (const end of ['requestfinished', 'requestfailed'] as const)
    page.on(end as 'requestfinished', (request) => void open.delete(request))
  // Knows only of requests that began after `watchAnswers` was called, so that call has to come
  // before the pages are opened. Answers are awaited first, then the signs of loading that may
  // outlast them.
  return async () => {
    await expect.poll(() => open.size).toBe(0)
    await expect(page.locator(ON_ITS_WAY)).toHaveCount(0)
  }
}

/** All texts in view on the page in front, and where they stand once they have come to rest. */
async function readTexts(page: Page, name: string) {
  await expect(page.locator('.layer.is-entering')).toHaveCount(0)
  const texts = await page.evaluate(async () => {
    // Animations that repeat without end have an infinite `endTime` and are left out, since their
    // `finished` would never settle.
    const moves = document.getAnimations().filter(({ effect }) => Number(effect?.getComputedTiming().endTime) < 2000)
    // `finished` is rejected when an animation is cancelled; `allSettled` goes on regardless.
    await Promise.allSettled(moves.map(({ finished }) => finished))
    const texts: { text: string; x: number; y: number }[] = []
    for (const element of document.querySelectorAll('.layer:not([inert]) *')) {
      if (!element.checkVisibility({ contentVisibilityAuto: true, visibilityProperty: true, opacityProperty: true }))
        continue
      // Takes only the text directly inside each element, so that no text is counted again for the
      // elements around it.
      for (const node of element.childNodes) {
        if (!(node instanceof Text) || !node.data.trim()) continue
        const range = document.createRange()
        range.selectNode(node)
        const { x, y, bottom } = range.getBoundingClientRect()
        // Leaves out what lies wholly above or below the window; a text that shows in part is
        // kept.
        if (bottom <= 0 || y >= innerHeight) continue
        // What only a screen reader reads has no place that one could see move.
        texts.push({ text: node.data.trim(), ...(element.closest('.sr-only') ? { x: 0, y: 0 } : { x, y }) })
      }
    }
    return texts
  })
  await takePicture(page, name)
  return texts
}

function momentOf(person: number) {
  let id = 0
  // The id is handed out through the variable, which relies on `change` having run its callback
  // before it returns. The person must have posted at least one moment.
  cloud.change((world) => (id = [...world.momentsOf.values({ under: [person] })][0]!))
  return id
}

test('each page that a link opens is looked at', () => {
  // Reads the names from the source text: lines indented by two spaces that begin with a quoted
  // path. If that form changed, few names or none would be found, which the lower limit of 40
  // catches.
  const names = [...readFileSync('src/app/routes.ts', 'utf8').matchAll(/^ {2}'\/(\w+)'/gm)].map(([, name]) => name!)
  const seen = [...own, ...others, ...shops, ...rooms, draws].map(([link]) => link.split('?')[0]!)
  // These need what another page hands them, or stand in for others.
  const rest =
    /^(splash|login|main_no|registerInfo|phoneNumber|verifyCode|teenagerMode|imagesPreview|relationApply|report|momentDetail|setting$|homeBalloon|manageUsersList|inviteList)/
  expect(names.length).toBeGreaterThan(40)
  // The exceptions are bound only to the start of a name, so `report` also excuses longer names
  // that begin so. `setting$` excuses that one page alone, and `settingMineInfo` still has to be
  // looked at.
  expect(names.filter((name) => !seen.includes(name) && !rest.test(name))).toEqual([])
})

/** The lived-in account, with a room, a voice card, photos and chats. It has never paid, and so gets an offer. */
async function enterAsXiaoman(page: Page) {
  await signIn(page, { phone: '13800000001', hasPaid: false })
  await open(page)
  await page.locator('.layer[data-name="first_charge_dialog"]').waitFor()
  await look(page, 'first_charge_dialog')
  // The offer would otherwise lie over the pages that the caller goes on to open.
  await tap(page, '关闭')
}

/** The longest name that somebody may have. */
const known = { nickname: 'Maximiliana-Josephine', diamonds: 123456 }

/** They are posted, and change nothing that anybody would notice. */
const QUESTIONS =
  /\/(relation\/list|luckytree\/fertilizer\/record|user\/status\/sync|balloon\/push|room\/recommend\/agent\/sayhi)$/

/**
 * For each stop: opens the link, looks at it unless that was done before, then taps and looks by
 * turns, and goes home. The list of changes is read after each link, so a complaint names the link
 * that caused it.
 */
async function walk(page: Page, stops: readonly Stop[]) {
  const rest = watchAnswers(page)
  const seen = new Set<string>()
  const changes: string[] = []
  const noteChange = (request: Request) => {
    const { pathname } = new URL(request.url())
    if (pathname.startsWith('/api/') && request.method() !== 'GET' && !QUESTIONS.test(pathname)) changes.push(pathname)
  }
  for (const [link, ...taps] of stops) {
    // Only the opening of a link is watched, and rooms are exempt. The listener comes off again
    // before the taps, which may well change something.
    if (!link.startsWith('room')) page.on('request', noteChange)
    await openPage(page, link)
    if (!seen.has(link)) await look(page, link)
    page.off('request', noteChange)
    // `splice(0)` empties the list while reading it, so the next link starts with none.
    expect.soft(changes.splice(0), `${link} changes something: it needs an \`ask\` in linkTargets.ts`).toEqual([])
    seen.add(link)
    for (const text of taps) {
      await rest() // some buttons only say so while their page loads
      await tap(page, text)
      await look(page, `${link} ${text}`)
    }
    await openHome(page)
  }
}

async function openPage(page: Page, link: string) {
  const name = link.split('?')[0]!
  await openByLink(page, link)
  // A layer may be called `/shop`, `/shop?…` or `/shop_no_transition…`. The bare name has to match
  // in full, because `/setting` as a mere beginning would also fit `/settingMineInfo`.
  const itself = ['', '?', '_no_transition'].map((end) => `[data-name${end && '^'}="/${name}${end}"]`)
  await page.locator(`.layer:not(.is-leaving):is([data-name="${name}"], ${itself})`).waitFor()
}

async function openHome(page: Page) {
  await openByLink(page, 'main?subPage=home')
  await front(page, '/main').waitFor()
}

async function tap(page: Page, text: AppText) {
  // A value stands in place of the sign.
  const name = say(text)
    .split('%')
    .toSorted((one, other) => other.length - one.length)[0]!
    .trim()
  // The longest piece around the sign is enough, because a role's name is matched by any part of
  // it: `申请成为 %` looks for `申请成为`.
  const [button, tab, radio] = (['button', 'tab', 'radio'] as const).map((role) => page.getByRole(role, { name }))
  // Pages underneath may hold buttons of the same name; whatever is inert, or inside something
  // inert, is passed over.
  const inReach = page.locator(':is(.layer, .outside-page) :not([inert], [inert] *)')
  await button!.or(tab!).or(radio!).and(inReach).first().click()
}

async function open(page: Page) {
  // An init script runs in each document that is loaded from now on, so `axe` is there after a
  // reload too, but not in a page that is already open.
  await page.addInitScript(readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8'))
  await page.goto('/')
}

/** Matches while a layer is still coming, something is loading, or a web page has not set its title. */
const ON_ITS_WAY = '.layer.is-entering, :is(.spinner.is-late, .web-progress, iframe[title=""]):not([inert] *)'

/**
 * Counts on through the tests of a worker, so that pictures sort in the order in which they were
 * taken.
 */
let shots = 0
async function takePicture(page: Page, name: string) {
  if (!process.env.LOOK) return
  const file = `${test.info().title.slice(-12)}-${String(++shots).padStart(2, '0')} ${name}`
  // Each run of other signs becomes one underscore: `main?subPage=home` ends up as
  // `main_subPage_home`.
  await page.screenshot({ path: `test-results/look/${file.replaceAll(/[^\p{L}\d-]+/gu, '_')}.png` })
}

/** Judges a page once it is whole. */
async function look(page: Page, name: string) {
  await expect(page.locator(ON_ITS_WAY)).toHaveCount(0)
  await takePicture(page, name)
  await judge(page, name)
}

/** Nothing is left in Chinese, and `axe` finds nothing but the contrast of the design's colours. */
async function judge(page: Page, name: string) {
  let { faults, texts } = await page.evaluate(findFaults)
  // Only after animations: `axe` would judge colours that are still fading in.
  for (let tries = 0; faults.length > 0 && tries < 4; tries++) {
    // Up to four more looks, half a second apart; faults that are still there after these two
    // seconds are reported.
    await page.waitForTimeout(500)
    ;({ faults, texts } = await page.evaluate(findFaults))
  }
  expect.soft(faults, name).toEqual([])
  // Asked until it holds: on a busy machine, a tab that has just come into view may still be on its way.
  await expect
    .configure({ soft: true })
    .poll(() => page.evaluate(findOutOfReach), name)
    .toEqual([])
  // A find begins at a Chinese character and runs up to the next plain ASCII sign, a space
  // included: `共 3 个` gives `共` and `个`.
  const chinese = texts.flatMap((text) => text.match(/\p{Script=Han}[^\x20-\x7e]*/gu) ?? [])
  // Asked only in English, since Japanese is written with the same characters.
  expect.soft(language === 'en' ? chinese : [], name).toEqual([])
}

/**
 * Runs in the page, where `axe` has to be loaded already. Gives its findings, with at most 200
 * signs of each element, along with all words that are shown or read aloud.
 */
async function findFaults() {
  const { axe } = window as any
  const { violations } = await axe.run(document, {
    rules: { 'color-contrast': { enabled: false }, 'label-content-name-mismatch': { enabled: true } },
    resultTypes: ['violations'],
  })
  const texts: string[] = []
  for (const element of document.querySelectorAll(
    ':is(.layer:not([inert]), .outside-page) :not([translate="no"], [translate="no"] *)',
  )) {
    // Text in closed or skipped parts is not asked about, but fully transparent text is, as
    // opacity is not among the conditions.
    if (!element.checkVisibility({ contentVisibilityAuto: true, visibilityProperty: true })) continue
    for (const node of element.childNodes) if (node instanceof Text) texts.push(node.data)
    // These attributes are shown or spoken although they are no text in the page; one that is
    // missing counts as empty.
    for (const name of ['aria-label', 'placeholder', 'alt', 'title']) texts.push(element.getAttribute(name) ?? '')
  }
  return {
    faults: violations.flatMap(({ id, nodes }: any) =>
      nodes.map(({ html }: any) => `${id}: ${html.slice(0, 200)}`),
    ) as string[],
    texts,
  }
}

/** Runs in the page: the buttons and fields to which one would have to scroll, where nothing scrolls. */
function findOutOfReach() {
  const controls = document.querySelectorAll(
    ':is(.layer:not([inert]), .outside-page) :is(button, input, textarea, [role="button"]):not([inert] *)',
  )
  return [...controls].flatMap((control) => {
    if (!control.checkVisibility({ visibilityProperty: true, opacityProperty: true })) return []
    // The stretch that has to be reachable: first the control's own, and further up that of the
    // box that scrolls it.
    let { top, bottom } = control.getBoundingClientRect()
    // A control without height is never followed upwards, and so is not reported.
    for (let box = control.parentElement; box && bottom > top; box = box.parentElement) {
      const { overflowY, contain } = getComputedStyle(box)
      // A box that does not clip hides nothing, so its edges do not count.
      if (overflowY === 'visible' && !/strict|content|paint/.test(contain)) continue
      const edge = box.getBoundingClientRect()
      const doesScroll = overflowY === 'auto' || overflowY === 'scroll'
      // What has been scrolled past can be scrolled back. With the edge at 100 and the control at
      // 40, a box scrolled by 80 px gives 120, which is in reach; one that is not scrolled gives
      // 40, which is not.
      const isAbove = top + (doesScroll ? box.scrollTop : 0) < edge.top - 4
      // Below the edge a box that scrolls is no obstacle; any other may be overrun by 4 px at
      // most.
      if (isAbove || (!doesScroll && bottom > edge.bottom + 4))
        return [`out of reach: ${control.ariaLabel ?? control.textContent}`]
      // The control can be scrolled into this box, so from here on it is the box that has to be in
      // reach.
      if (doesScroll) ({ top, bottom } = edge)
    }
    return []
  })
}
