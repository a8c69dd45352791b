/*
 * Checks how text is written and read on a phone's screen: emoji at the caret, a chat that keeps
 * the right message in view, a field above the keyboard, and Arabic. The journeys judge by what
 * the browser reports, such as field values, visibility and rectangles. What must exist
 * beforehand, such as a long chat, is ordered through `cloud.tell` before the page that shows it
 * is opened.
 */
import { cloud, expect, test } from './journey'
import { front, linkTo, roomCalled, signIn } from './people'

test('emoji go in and out whole, where the caret stands, and "back" closes their panel first', async ({ page }) => {
  await signIn(page)
  await page.goto(linkTo('chatDetails?id=10005'))
  const box = front(page).getByRole('textbox')
  // The family is three emoji held together by two joiners, 3 × 2 + 2 = 8 UTF-16 units, which one
  // press of delete has to remove together.
  await box.fill('你好👨‍👩‍👧')
  // With the caret at the start, the emoji must go in before the text, and delete must take that
  // one and not the family at the end.
  await box.press('Home')
  await front(page).getByRole('button', { name: '表情', exact: true }).tap()
  await front(page).getByRole('button', { name: '🥰' }).tap()
  await expect(box).toHaveValue('🥰你好👨‍👩‍👧')
  await front(page).getByRole('button', { name: '删除' }).tap()
  await expect(box).toHaveValue('你好👨‍👩‍👧')

  await front(page).getByRole('button', { name: '键盘' }).tap()
  await box.press('End')
  await front(page).getByRole('button', { name: '表情', exact: true }).tap()
  await front(page).getByRole('button', { name: '删除' }).tap()
  await expect(box).toHaveValue('你好')
  await page.goBack()
  await expect(front(page).getByRole('button', { name: '🥰' }).first()).toBeHidden()
  await expect(box).toHaveValue('你好')
})

test('the newest words stay in view as panels come and go, and so do those that one writes from further up', async ({
  page,
}) => {
  const { phone } = await signIn(page)
  cloud.tell('long-chat', phone, '10005', '30')
  await page.goto(linkTo('chatDetails?id=10005'))
  // Messages are found by the number they begin with; the space keeps a longer number such as 300
  // from matching.
  const newest = front(page).getByText(/^30 /)
  await front(page).getByRole('button', { name: '表情', exact: true }).tap()
  await expect(front(page).getByRole('button', { name: '🥰' })).toBeVisible()
  // A ratio of 1 asks for the whole message, not just an edge of it.
  await expect(newest).toBeInViewport({ ratio: 1 })
  await front(page).getByRole('button', { name: '语音' }).tap()
  await expect(front(page).getByRole('button', { name: '🥰' })).toBeHidden()
  await expect(newest).toBeInViewport({ ratio: 1 })

  await front(page).getByRole('button', { name: '键盘' }).tap()
  // The wheel scrolls whatever lies under the pointer, so the pointer is put over the messages
  // first.
  await page.mouse.move(180, 300)
  await page.mouse.wheel(0, -600)
  await expect(newest).not.toBeInViewport()
  // 14 characters ten times make 140, enough for several lines, so the check below also covers a
  // tall bubble.
  const text = '往上翻的时候想起来的一件事，'.repeat(10)
  await front(page).getByRole('textbox').fill(text)
  await front(page).getByRole('button', { name: '发送' }).tap()
  await expect(front(page).locator('.own-bubble', { hasText: text })).toBeInViewport({ ratio: 1 })
})

test('in a room on a short phone, the field stands right above the keyboard', async ({ page }) => {
  await page.setViewportSize({ width: 375, height: 667 })
  await signIn(page)
  await page.goto(linkTo(`room?id=${roomCalled('小满的交友房')}`))
  await front(page).getByRole('button', { name: '聊一聊...' }).tap()
  const field = front(page).getByRole('textbox')
  await expect(field).toBeFocused()
  // Playwright brings up no keyboard, so the window loses 667 − 380 = 287 pixels in its place.
  await page.setViewportSize({ width: 375, height: 380 })
  const below = await field.evaluate((field) => {
    field.scrollIntoView({ block: 'nearest' }) // as browsers do for their keyboard
    return innerHeight - field.getBoundingClientRect().bottom
  })
  expect(below).toBeLessThan(20)
})

test('Arabic runs from the right, where it is written and where it is read', async ({ page }) => {
  const me = await signIn(page)
  cloud.tell('closer', me.id, 10005, 20)
  cloud.tell('moment', me.phone, 'سلام 1.')
  await page.goto(linkTo('chatDetails?id=10005'))
  const box = front(page).getByRole('textbox')
  await box.fill('سلام 2.')
  // With `plaintext`, each paragraph takes its direction from its first strong character, whatever
  // the language of the page.
  expect(await box.evaluate((field) => getComputedStyle(field).unicodeBidi)).toBe('plaintext')
  await front(page).getByRole('button', { name: '发送' }).tap()
  /** Whether the full stop at its end stands to the left of its first letter. */
  const runsFromRight = (text: string) =>
    front(page)
      .getByText(text, { exact: true })
      .evaluate(({ firstChild: letters }) => {
        // A range around one character gives that character's own box, which no element would.
        const leftOf = (at: number) => {
          const range = document.createRange()
          range.setStart(letters!, at)
          range.setEnd(letters!, at + 1)
          return range.getBoundingClientRect().left
        }
        // The full stop comes last in the string. It lies left of the first letter only if the
        // line runs from the right; in a line from the left it would end up at the right edge.
        return leftOf(letters!.textContent!.length - 1) < leftOf(0)
      })
  await expect.poll(() => runsFromRight('سلام 2.')).toBe(true)
  await page.goto(linkTo(`personal?id=${me.id}`))
  await expect.poll(() => runsFromRight('سلام 1.')).toBe(true)
})
