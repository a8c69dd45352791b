/*
 * Follows the stack of layers that the app lays over each other, and checks what "back", links and
 * fingers do to it. A layer carries its path in `data-name`, and `front` gives the topmost one, so
 * the tests read from these where they are. Several steps depend on timing: short notices are
 * awaited before the act that causes them, and a slow answer is kept pending on purpose.
 */
import type { Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { fingerOn, front, linkTo, openByLink, placeOf, roomCalled, signIn, untilSaid } from './people'
import { gameOf } from './sitDownToPlay'

/**
 * A layer that is still sliding out is not counted, or a page just closed would look like a second
 * copy.
 */
const opened = (page: Page, path: string) => page.locator(`.layer[data-name^="${path}"]:not(.is-leaving)`)

test('a chat stands once, its arrow leaves it from an open panel, and "back" closes that first', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('chatDetails?id=10006'))
  await openByLink(page, 'personal?id=10006')
  // The chat already lies under the profile. Asking for it again has to move it to the top, so
  // that the way back runs chat, profile, main, as the steps below find it.
  await front(page).getByRole('button', { name: '聊一聊' }).click()
  const emoji = front(page).getByRole('button', { name: '表情' })
  await emoji.click()
  // This uses up the panel alone: the emoji button is still in front, so the chat has not been
  // left.
  await page.goBack()
  await expect(emoji).toBeVisible()
  await expect(opened(page, '/chatDetails')).toHaveCount(1)
  await emoji.click()
  // With the panel open again, the arrow must pass over it and leave the chat in one step.
  await front(page).getByRole('button', { name: '返回' }).click()
  await expect(front(page)).toHaveAttribute('data-name', /^\/personal/)
  await page.goBack()
  await expect(front(page)).toHaveAttribute('data-name', /^\/main/)
})

test('a link to the room that is open brings it forward with its game, and quick fingers do not leave it', async ({
  page,
}) => {
  await signIn(page)
  const room = roomCalled('五子棋擂台')
  await page.goto(linkTo(`room?id=${room}`))
  await gameOf(page).locator('svg.go').waitFor()
  // The mark lives in the document of the game, so it is lost if the frame is loaded anew or
  // replaced.
  await gameOf(page)
    .locator('body')
    .evaluate((body) => void (body.dataset.mark = 'same'))
  await openByLink(page, 'personal?id=10006')
  await expect(front(page)).toHaveAttribute('data-name', /^\/personal/)
  await openByLink(page, `room?id=${room}&operation=2`)
  await expect(front(page).getByRole('button', { name: '赠送' })).toBeVisible()
  await expect(opened(page, '/room')).toHaveCount(1)
  await expect(gameOf(page).locator('body')).toHaveAttribute('data-mark', 'same')

  const isTold = untilSaid(page, '你还在房间里，关闭小窗后才能离开')
  // The eight calls run in one go, before the app can react to the first of them.
  await page.evaluate(() => {
    for (let times = 0; times < 8; times++) history.back()
  })
  await isTold
  await expect(page.locator('.float-window')).toBeVisible()
})

test('a finger that held a comment presses nothing in the menu that has come under it', async ({ page }) => {
  const me = await signIn(page)
  const id = cloud.tell('moment', me.id, '下雨了').match(/\d+$/)![0]
  cloud.wait(60) // somebody says something about it
  let said = ''
  cloud.change((world) => {
    // The stored text may hold U+E000, which is taken out so that the rest can be looked for as
    // words on the page.
    said = world.comments.find(({ momentId }) => momentId === Number(id))!.text.replaceAll('\uE000', '')
  })
  await page.goto('/')
  await openByLink(page, `momentDetail?id=${id}`)
  const comment = front(page).getByText(said)
  const { x, y } = await placeOf(comment)
  const finger = await fingerOn(page)
  const copy = front(page).getByRole('button', { name: '复制' })
  // The menu opens under the resting finger. Lifting it at the same point must not count as a tap
  // on the entry that is there now.
  await finger.down(x + 5, y + 5)
  await expect(copy).toBeVisible()
  await finger.lift()
  await page.waitForTimeout(300) // a tap would have closed it by then
  await expect(copy).toBeVisible()
})

test('a phone that lies on its side asks to be turned back', async ({ page }) => {
  await page.setViewportSize({ width: 812, height: 375 })
  await page.goto('/')
  const asking = page.getByText('请把手机竖过来')
  await expect(asking).toBeVisible()
  await page.setViewportSize({ width: 375, height: 812 })
  await expect(asking).toBeHidden()
})

test('who goes back does not wait for an answer that does not come', async ({ page }) => {
  await signIn(page)
  await page.goto('/')
  await openByLink(page, 'personal?id=10006')
  // Six seconds leave room to go back while the request is still under way.
  cloud.delay('/api/v1/relation/follow', 6000)
  const answer = page.waitForResponse('**/relation/follow')
  let isAnswered = false
  void answer.then(() => (isAnswered = true))
  await front(page).getByRole('button', { name: '关注', exact: true }).click()
  await expect(page.locator('[data-name=loading]')).toBeVisible()
  await page.goBack()
  await expect(page.locator('[data-name=loading]')).toHaveCount(0)
  // The answer is still out, so the loading sign went because of "back" and not because the
  // request had ended.
  expect(isAnswered).toBe(false)
  await openByLink(page, 'personal?id=10006')
  await expect(front(page).getByRole('button', { name: '已关注' })).toBeVisible() // it counts all the same
})
