import { cloud, expect, test } from './journey'
import { front, linkTo, signIn } from './people'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const DAY_MS = 24 * HOUR_MS

/** Sets how far a clock is ahead: that of the phone, when it runs in its page, else the cloud's. */
function setClockAhead(ms: number) {
  const Real: DateConstructor = Reflect.get(Date, 'real') ?? Date
  class Shown extends Real {
    static real = Real
    static override now = () => Real.now() + ms
    constructor(...values: []) {
      if (values.length > 0) super(...values)
      else super(Shown.now())
    }
  }
  Object.assign(globalThis, { Date: Shown })
}

/** How far the clock is ahead at the start and then, how long the phone sleeps, and when it says that words came. */
const phones = [
  { phone: 'ten minutes slow', ahead: [-10 * MINUTE_MS], said: '刚刚' },
  { phone: 'a year fast', ahead: [365 * DAY_MS], said: '刚刚' },
  { phone: 'corrected while the app is open', ahead: [30 * HOUR_MS, 0], said: '刚刚' },
  { phone: 'asleep for eight hours', ahead: [0], sleeps: 8 * HOUR_MS, said: '8小时前' },
]
for (const { phone, ahead, sleeps = 0, said } of phones)
  test(`a membership of nearly five days, and words of now, on a phone that is ${phone}`, async ({ page }) => {
    const [atStart, then = atStart] = ahead as [number, number?]
    await page.addInitScript(setClockAhead, atStart)
    const me = await signIn(page, {
      vipUntil: Date.now() + 5 * DAY_MS - 5 * MINUTE_MS,
      clockAheadMs: atStart,
      isRealNameKnown: true, // others are reminded of the child lock each week, by the phone's clock
    })
    await page.goto('/')
    await page.getByRole('tab', { name: '消息' }).click()
    cloud.tell('message', cloud.signIn({ nickname: '阿博' }).id, me.id, 'text', '在吗')
    await expect(front(page).getByText('刚刚')).toBeVisible()
    try {
      setClockAhead(sleeps)
      await page.evaluate(setClockAhead, then + sleeps)
      await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
      await expect(front(page).getByText(said)).toBeVisible()
      await page.getByRole('tab', { name: '我的' }).click()
      await expect(front(page).getByText('剩余4天')).toBeVisible()
    } finally {
      setClockAhead(0)
    }
  })

test('who was born on 21 May in Tokyo was so in Los Angeles, and is a twin in both places', async ({ browser }) => {
  const [tokyo, losAngeles] = await Promise.all(
    ['Asia/Tokyo', 'America/Los_Angeles'].map(async (timezoneId) =>
      (await browser.newContext({ timezoneId })).newPage(),
    ),
  )
  const mei = await signIn(tokyo!, { birthday: Date.parse('1998-05-21T00:00+09:00') })
  await tokyo!.goto(linkTo('settingMineInfo'))
  await expect(front(tokyo!).getByText('1998/05/21')).toBeVisible()
  await signIn(losAngeles!, {})
  for (const page of [tokyo!, losAngeles!]) {
    await page.goto(linkTo(`personal?id=${mei.id}`))
    await expect(front(page).getByText('双子座')).toBeVisible()
  }
})
