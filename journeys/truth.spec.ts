/*
 * Checks that the app catches up with changes it couldn't hear of. Groups of cases and troubles
 * are crossed into one test per pair, and each test walks through the cases of its group with one
 * page and one proxy: see the old text, start the trouble, change the world, end the trouble, see
 * the new text. The page reaches the server through the proxy, while the changes are made past it.
 * The last test does much the same for a chat that is first opened while the server is down.
 */
import type { Page } from '@playwright/test'
import { openProxy } from '../testing/openProxy'
import { cloud, expect, test } from './journey'
import { front, openByLink, roomCalled, signIn, untilKept } from './people'

/** The resident 一颗柠檬. */
const LEMON = 10006

test.use({ serviceWorkers: 'allow' })

/**
 * me is the person at the page, other is somebody without a page, whose doings are told to the
 * cloud.
 */
interface Both {
  me: { id: number; phone: string }
  other: { id: number; phone: string }
}

/**
 * One thing to look at. before and after are matched as whole texts, so 12 isn't found within a
 * longer number. path and change are functions because the ids are known only once a test has
 * signed both people in.
 */
interface Case {
  name: string
  path(both: Both): string
  /** What leads on from there. */
  taps?: (string | RegExp)[]
  before: string
  change(both: Both): unknown
  after: string
}

/** Pages, and what others change there while the app hears nothing of it. */
const cases: Record<string, Case[]> = {
  pages: [
    {
      name: 'a balance',
      path: () => 'topup',
      before: '12',
      change: ({ me }) => cloud.tell('set', me.phone, 'diamonds', 77),
      after: '77',
    },
    {
      name: 'a name',
      path: ({ other }) => `personal?id=${other.id}`,
      before: '第一天',
      change: ({ other }) => cloud.change((world) => world.people.change(other.id, { nickname: '大雨' })),
      after: '大雨',
    },
  ],
  lists: [
    {
      name: 'what somebody tells of their days',
      path: ({ other }) => `personal?id=${other.id}`,
      before: '第一天',
      change: ({ other }) => cloud.tell('moment', other.phone, '江边的风'),
      after: '江边的风',
    },
    {
      name: 'who follows one',
      path: () => 'followFansList',
      before: '一颗柠檬',
      change: ({ me, other }) => cloud.befriend(me.id, other.id),
      after: '小雨',
    },
    {
      name: 'what somebody writes',
      path: ({ other }) => `chatDetails?id=${other.id}`,
      before: '小雨',
      change: ({ me, other }) => cloud.tell('message', other.phone, me.phone, 'text', '在吗'),
      after: '在吗',
    },
  ],
  sheets: [
    {
      name: 'how close two are',
      path: ({ other }) => `intimacy_chat_sheet?target_uid=${other.id}`,
      before: '500',
      change: ({ me, other }) => cloud.tell('intimacy', me.id, other.id, 1500),
      after: '1500',
    },
    {
      name: 'the nook of two',
      path: () => 'personal?id=10001&subpage=relation',
      taps: [/南风知我意/],
      before: '南风知我意',
      // The name that was tapped to open the nook is also the text that must change in it.
      change: () => cloud.change((world) => world.people.change(10004, { nickname: '西风' })),
      after: '西风',
    },
    {
      name: 'what somebody in a room wishes for',
      path: () => `room?id=${roomCalled('深夜电台')}`,
      taps: ['心愿任务', /林深见鹿.*99/],
      before: '0/99',
      // The goal of 99 stays, and the count before it goes from 0 to 42.
      change: () => cloud.change((world) => world.wishes.change([10003, 1], { current: 42 })),
      after: '42/99',
    },
  ],
}

async function openElsewhere(page: Page) {
  await openByLink(page, 'about')
  await front(page).getByText('隐私政策').waitFor()
}
/**
 * There and back: the page that was in front comes to the front again, which makes it ask anew.
 */
async function lookElsewhere(page: Page) {
  await openElsewhere(page)
  await front(page).getByRole('button', { name: '返回' }).click()
}

/** Ways to keep the app from hearing of a change. Each gives the function that ends it. */
const troubles: Record<string, (page: Page, proxy: Awaited<ReturnType<typeof openProxy>>) => Promise<() => unknown>> = {
  // The other page stays open until the returned function taps its back button.
  async 'another page lies over it'(page) {
    await openElsewhere(page)
    return () => front(page).getByRole('button', { name: '返回' }).click()
  },
  async 'there is no network'(page, proxy) {
    await page.context().setOffline(true)
    proxy.cut()
    return () => page.context().setOffline(false)
  },
  async 'the network leads nowhere'(page, proxy) {
    proxy.break('silent')
    // Who looks elsewhere and comes back asks, and nobody answers.
    await lookElsewhere(page)
    // The question hangs for these 3.5 seconds before the change is made, and the mending comes
    // later still.
    await page.waitForTimeout(3500)
    return () => proxy.mend()
  },
  async 'the server is down'(_, proxy) {
    proxy.break('down')
    return () => proxy.mend()
  },
}

/** Logs each time that a page replaces its content by something else, such as a loading sign. */
const watchFlashes = (page: Page) =>
  page.evaluate(() => {
    const seen = { flashes: 0 }
    // closest looks upward from the added node, so a status view counts, and so does what is put
    // into one. Layers that are inert don't count.
    const isFlash = (node: Node) => node instanceof Element && !!node.closest('.layer:not([inert]) .status-view')
    new MutationObserver((changes) => {
      if (changes.some(({ addedNodes }) => [...addedNodes].some(isFlash))) seen.flashes++
    }).observe(document.body, { subtree: true, childList: true })
    // Each call puts a new counter here. Observers of earlier steps go on, but count into their
    // own old objects.
    Object.assign(globalThis, { seen })
  })

/**
 * Three groups and four troubles make twelve tests.
 */
const combinations = Object.keys(cases).flatMap((where) =>
  Object.keys(troubles).map((trouble) => [where, trouble] as const),
)
for (const [where, trouble] of combinations) {
  test(`what others have changed on ${where} while ${trouble} stands there soon after, without a flash`, async ({
    page,
    baseURL,
  }) => {
    const proxy = await openProxy(() => Number(new URL(baseURL!).port))
    // These 12 diamonds, like the moment, the follower and the 500 below, are what the cases
    // expect to see before their change.
    const me = await signIn(page, { diamonds: 12 })
    const other = cloud.signIn({ nickname: '小雨' })
    cloud.tell('moment', other.phone, '第一天')
    cloud.befriend(me.id, LEMON)
    cloud.tell('intimacy', me.id, other.id, 500)
    await page.goto(proxy.url)
    await lookElsewhere(page) // its code is there from now on
    if (trouble === 'the network leads nowhere') await untilKept(page) // code that hangs would need a tap
    for (const { name, path, taps = [], before, change, after } of cases[where]!) {
      await test.step(name, async () => {
        await openByLink(page, path({ me, other }))
        for (const name of taps) await front(page).getByRole('button', { name }).first().click()
        await front(page).getByText(before, { exact: true }).first().waitFor()
        await expect(front(page).locator('.spinner')).toHaveCount(0) // what is still loading could only fail
        // The clock starts before the trouble and is awaited after the change. When the network
        // leads nowhere, the trouble itself takes more than 3.5 seconds, so nothing is left to
        // wait for.
        const isNew = page.waitForTimeout(2500) // until then the app would not ask again for what it has
        const end = await troubles[trouble]!(page, proxy)
        change({ me, other })
        await isNew
        // Counting begins while the trouble still lasts: signs shown earlier are left out, and
        // those of the recovery are caught.
        await watchFlashes(page)
        await end()
        await expect(front(page).getByText(after, { exact: true }).first()).toBeVisible()
        // Read once the new text is there, so the count covers the whole way to it.
        expect(await page.evaluate(() => (globalThis as unknown as { seen: { flashes: number } }).seen.flashes)).toBe(0)
      })
    }
    proxy.close()
  })
}

test('a chat that was opened without a server is whole, and read, once there is one', async ({ page, baseURL }) => {
  const proxy = await openProxy(() => Number(new URL(baseURL!).port))
  const me = await signIn(page)
  const other = cloud.signIn({ nickname: '小雨' })
  cloud.tell('closer', me.id, other.id, 20)
  await page.goto(proxy.url)
  // A first chat is opened while the server still answers, so that the code for chats is loaded
  // before it goes down.
  await openByLink(page, `chatDetails?id=${LEMON}`)
  await front(page).getByText('一颗柠檬').first().waitFor()
  await front(page).getByRole('button', { name: '返回' }).click()

  proxy.break('down')
  cloud.tell('message', other.phone, me.phone, 'text', '在吗')
  await openByLink(page, `chatDetails?id=${other.id}`)
  // Leaves the chat open without a server for a while, so that it has to recover and not merely to
  // wait for a slow answer.
  await page.waitForTimeout(1500)
  proxy.mend()
  await expect(front(page).getByText('小雨').first()).toBeVisible()
  await expect(front(page).getByText('在吗')).toBeVisible()
  await front(page).getByRole('button', { name: '返回' }).click()
  // A plain string must match the whole text, so a number beside the word would fail here.
  await expect(page.getByRole('tab', { name: '消息' })).toHaveText('消息') // nothing is unread
  proxy.close()
})
