/*
 * Checks that enlarged pages lose neither words nor controls. Small windows stand for a browser
 * that enlarges: pages are opened one after the other, and `expectWholeWords` has `findLostWords`
 * run in the page until it reports nothing. Two further groups measure a title against the button
 * beside it, and scroll a low, wide window with the mouse wheel.
 */
import type { Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { front, linkTo, openByLink, roomCalled, signIn } from './people'

// A phone whose browser enlarges all pages to 200 % tells of a window half as large.
test.use({ viewport: { width: 188, height: 406 }, locale: 'en-US' })

test('at 200 % all words can be read on the main road', async ({ page }) => {
  const me = await signIn(page, { diamonds: 500 })
  cloud.tell('closer', me.id, 10014, 20)
  await page.goto('/')
  await front(page).getByRole('button', { name: 'Balloon' }).first().press('Enter')
  await page.locator('.letter-words').waitFor()
  await expectWholeWords(page, 'a letter')
  await page.keyboard.press('Escape')
  const roads: readonly (readonly [link: string, ...taps: string[]])[] = [
    ['main?subPage=home'],
    ['main?subPage=moments'],
    ['main?subPage=message'],
    ['main?subPage=mine'],
    ['personal?id=10014'],
    ['chatDetails?id=10014', 'Gift'],
    [`room?id=${roomCalled('陪你睡着')}`],
    ['publishMoment'],
    ['topup'],
    ['safeSetting'],
    ['setting', 'Log out'],
  ]
  // Each road ends at the home page again, and its taps start from what the link has opened:
  // `Gift` is tapped in the chat.
  for (const [link, ...taps] of roads) {
    await openByLink(page, link)
    // Waits until the page of this link is the one in front, or the words of the page before would
    // be judged.
    await front(page)
      .and(page.locator(`[data-name*="${link.split('?')[0]}"]`))
      .waitFor()
    await expectWholeWords(page, link)
    for (const name of taps) {
      await front(page).getByRole('button', { name }).first().click()
      await expectWholeWords(page, `${link} ${name}`)
    }
    await openByLink(page, 'main?subPage=home')
  }
  // Whoever sits has one more button beside the field to write in.
  await openByLink(page, `room?id=${roomCalled('陪你睡着')}`)
  await front(page)
    .getByRole('button', { name: /^2 Sit here/ })
    .click()
  await front(page).getByRole('button', { name: 'Leave seat' }).waitFor()
  const field = front(page).getByRole('button', { name: 'Chat…' }).locator('span')
  // `scrollWidth` is larger than `clientWidth` when the words need more room than the field gives
  // them.
  await expect.poll(() => field.evaluate((words) => words.scrollWidth <= words.clientWidth)).toBe(true)
})

test.describe('in Chinese', () => {
  test.use({ locale: 'zh-CN' })

  test('at 200 % a title ends where the button beside it begins', async ({ page }) => {
    await signIn(page)
    await page.goto(linkTo('topup'))
    const title = await front(page).getByRole('heading', { name: '钻石充值' }).boundingBox()
    const button = await front(page).getByRole('button', { name: '明细记录' }).boundingBox()
    expect(title!.x + title!.width).toBeLessThanOrEqual(button!.x)
  })
})

test.describe('at a desk', () => {
  test.use({ viewport: { width: 427, height: 240 }, hasTouch: false, locale: 'zh-CN' })

  test('at 300 % the window scrolls to what lies below, and whatever opens comes into it', async ({ page }) => {
    await signIn(page)
    await page.goto(linkTo(`room?id=${roomCalled('陪你睡着')}`))
    const write = front(page, '/room').getByRole('button', { name: '聊一聊...' })
    await write.waitFor() // what is not there yet is not in view either, and nothing scrolls
    await expect(write).not.toBeInViewport()
    await page.mouse.move(200, 100)
    await page.mouse.wheel(0, 500)
    await expect(write).toBeInViewport()
    await expect(front(page, '/room').locator('.room-screen .list-row').last()).toBeInViewport() // whoever says it
    await front(page, '/room').getByRole('button', { name: '幸运树' }).click()
    await expect(front(page).getByRole('button', { name: '施肥' }).first()).toBeInViewport()
    await page.keyboard.press('Escape')
    await openByLink(page, 'topup')
    await expect(front(page, '/topup').getByRole('heading', { name: '钻石充值' })).toBeInViewport()
  })
})

/** What is still moving is looked at again. */
const expectWholeWords = (page: Page, place: string) =>
  expect.poll(() => page.evaluate(findLostWords), { message: place }).toEqual([])

/**
 * Words that end beyond the screen or their box, where nothing scrolls there and no "…" says so, or whose box is lower
 * than half a line.
 */
function findLostWords() {
  // This runs in the browser, so it can use nothing from outside its own body.
  const lost: string[] = []
  const texts = document.createTreeWalker(document.querySelector('.layer:not([inert])')!, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const words = texts.currentNode as Text
    const range = document.createRange()
    range.selectNodeContents(words)
    const { left, right, width } = range.getBoundingClientRect()
    const isSeen = words.parentElement!.checkVisibility({ opacityProperty: true, visibilityProperty: true })
    if (
      !words.data.trim() ||
      width === 0 ||
      !isSeen ||
      words.parentElement!.closest('.sr-only, .large\\:sr-only, [inert]')
    )
      continue
    // Goes up from the words through the boxes around them, since not only the nearest one may cut
    // them off.
    for (let box = words.parentElement; box; box = box.parentElement) {
      const { overflowX, overflowY, textOverflow, webkitLineClamp } = getComputedStyle(box)
      const edges = box.getBoundingClientRect()
      if (overflowY !== 'visible' && edges.height < range.getClientRects()[0]!.height / 2) lost.push(words.data)
      const isMoving = box.getAnimations().length > 0 // a long line runs through its box
      // From such a box upwards the words can be scrolled to, or their shortening is shown, so the
      // edges further out no longer matter.
      if (isMoving || /auto|scroll/.test(overflowX) || textOverflow === 'ellipsis' || webkitLineClamp !== 'none') break
      // Two pixels are let pass: with a right edge at 110, words that end at 112 count as whole,
      // and at 113 as cut.
      const isCut = left < edges.left - 2 || right > edges.right + 2
      // Words may run out of a box whose overflow is visible, but not out of `#app`, whatever its
      // overflow.
      if (isCut && (overflowX !== 'visible' || box.id === 'app')) lost.push(words.data)
    }
  }
  return lost
}
