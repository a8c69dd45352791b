/*
 * Follows a relation from the request to its end: one person asks another with a ring and some
 * words, the answer comes, a nook opens for both, and two can part again there. The first two
 * journeys ask the resident 10014, whose answer is seen after cloud.wait, while the third has a
 * second phone that answers by hand. Closeness and a ring are given through cloud.tell before the
 * chat or the relation page is opened.
 */
import { cloud, expect, test } from './journey'
import { front, linkTo, newPhone, signIn, tapTwice, untilSaid } from './people'

test('asked with a ring and a few words, somebody says yes: both pages show it, and lead to the nook', async ({
  page,
}) => {
  const me = await signIn(page)
  cloud.tell('closer', me.id, 10014, 30)
  cloud.tell('rings', me.id, 1)
  await page.goto(linkTo('personal?id=10014&subpage=relation'))
  await front(page).getByRole('button', { name: '申请', exact: false }).filter({ hasText: '虚位以待' }).first().click()
  await front(page).getByRole('radio', { name: '知己' }).click()
  await front(page).getByRole('button', { name: '申请成为 知己' }).click()
  await front(page).getByRole('radio', { name: '小熊' }).click()
  // The words are put in by the app. Sending waits for them, so the request doesn't go out with an
  // empty field.
  await expect(front(page).getByRole('textbox')).not.toHaveValue('')
  await Promise.all([untilSaid(page, '申请已发送'), front(page).getByRole('button', { name: '发送申请' }).click()])
  cloud.wait(10)
  await front(page)
    .getByRole('button', { name: /知己.*新朋友/ })
    .click()
  await expect(front(page).getByText('小熊')).toBeVisible()

  // Each page names the other one of the two: the button on the page of 10014 carries 新朋友, the one
  // here 糯米团子.
  await page.goto(linkTo(`personal?id=${me.id}&subpage=relation`))
  await expect(front(page).getByRole('button', { name: /知己.*糯米团子/ })).toBeVisible()
})

test('a nook comes once there is a network, and from there two part', async ({ page, context }) => {
  cloud.stopResidents() // they would answer before a busy machine has looked
  const me = await signIn(page)
  cloud.tell('closer', me.id, 10014, 30)
  cloud.tell('rings', me.id, 1)
  await page.goto(linkTo('chatDetails?id=10014'))
  await front(page).getByRole('button', { name: '关系' }).click()
  await front(page).getByRole('radio', { name: '哥们' }).click()
  await front(page).getByRole('button', { name: '申请成为 哥们' }).click()
  await expect(front(page).getByRole('textbox')).not.toHaveValue('') // the app suggests a few words
  await front(page).getByRole('button', { name: '发送申请' }).click()
  await expect(front(page).getByRole('button', { name: '等待回应' })).toBeVisible()
  cloud.wait(10)
  // A locator is looked up anew at each use, so this one also serves after the reload and when the
  // request to part is under way.
  const openNook = front(page).getByRole('button', { name: '去亲密小窝' })
  await openNook.click()
  await front(page).getByRole('button', { name: '关闭' }).click()
  // The nook has been open once already. The reload empties the page's memory, so that the nook
  // has to be fetched again while offline.
  await page.reload()
  await page.goto(linkTo('chatDetails?id=10014'))
  // The chat needs the network itself: only when its button stands there may the connection go.
  await openNook.waitFor()
  await context.setOffline(true)
  await openNook.click()
  await expect(front(page).getByText('点击重试')).toBeVisible()
  await context.setOffline(false)

  // Nobody taps 点击重试. That this button can be clicked shows that the nook came by itself.
  await front(page).getByRole('button', { name: '说明' }).click()
  await front(page).getByRole('button', { name: '解除亲密关系' }).click()
  // Made before the taps and awaited between them and the filling, so the complaint about the
  // empty reason is listened for before a tap can cause it.
  const isReasonMissing = untilSaid(page, '请填写解除理由')
  await tapTwice(page, front(page).getByRole('button', { name: '确定' }), async () => {
    await isReasonMissing
    await front(page).getByRole('textbox').fill('想一个人静静')
  })
  await front(page).getByRole('button', { name: '解除哥们关系' }).click()
  await expect(front(page).getByRole('button', { name: '等待回应' })).toBeVisible()
  // As long as the request to part is unanswered the nook still opens. It stays open here while
  // the answer comes, and has to change under the reader's eyes.
  await openNook.click()
  await expect(front(page).getByText('糯米团子')).toBeVisible()
  cloud.wait(10)
  await expect(front(page).getByText('这个小窝已经不在了')).toBeVisible()
  await page.goBack()
  await expect(front(page).getByText('你们的哥们关系已解除')).toBeVisible()
})

test('who is asked finds the letter in the chat, and a yes changes it for both, also where it stands open', async ({
  page,
  browser,
}) => {
  const me = await signIn(page, { nickname: '来问的人' })
  const { page: other, id } = await newPhone(browser, { nickname: '被问的人' })
  cloud.tell('closer', me.id, id, 30)
  cloud.tell('rings', me.id, 1)
  await page.goto(linkTo(`chatDetails?id=${id}`))
  await front(page).getByRole('button', { name: '关系' }).click()
  await front(page).getByRole('radio', { name: '哥们' }).click()
  await front(page).getByRole('button', { name: '申请成为 哥们' }).click()
  await front(page).getByRole('textbox').fill('一起打游戏吧')
  await front(page).getByRole('button', { name: '发送申请' }).click()
  // The letter is left open on this phone from here on. Nothing reloads it, so the good news
  // further down has to reach it from the server.
  await front(page).getByRole('button', { name: '等待回应' }).click()
  await expect(front(page).getByText('等待对方回应...')).toBeVisible()

  // The same chat seen from the other side: each link carries the id of the one who is talked to.
  await other.goto(linkTo(`chatDetails?id=${me.id}`))
  await front(other).getByRole('button', { name: '等待回应' }).click()
  await expect(front(other).getByText('一起打游戏吧')).toBeVisible()
  await front(other).getByRole('button', { name: '同意' }).click()
  await expect(front(other).getByRole('button', { name: '已同意' })).toBeVisible()
  await expect(front(page).getByText('恭喜你们成为哥们啦，快去你们的亲密小窝看看吧！')).toBeVisible()
  await front(page).getByRole('button', { name: '去亲密小窝' }).click()
  await expect(front(page).getByText('被问的人')).toBeVisible()
})
