/*
 * Plays five in a row as a user does, by tapping points on the drawn board, alone against
 * residents or with two browsers. Two helpers stand between the page and the messages socket, to
 * lose moves or to delay their answers. They must be set up before the page opens that socket, as
 * a route does not take hold of one already open. Tests that count stones stop the residents while
 * they tap, so that no answer changes the count too early.
 */
import type { Page } from '@playwright/test'
import { cloud, expect, test } from './journey'
import { front, linkTo, newPhone, placeOf, roomCalled, signIn, untilSaid } from './people'
import { gameOf, sitDownToPlay } from './sitDownToPlay'

const SIZE = 15

/** Puts a stone where two lines meet. */
async function putStone(page: Page, row: number, column: number) {
  const board = gameOf(page).locator('svg.go')
  const { width } = (await board.boundingBox())!
  // Lines meet in the middle of the fields: on a board 300 px wide a field is 20 px, so row 7,
  // column 4 is tapped at x 90, y 150.
  const [x, y] = [column, row].map((at) => ((at + 0.5) * width) / SIZE)
  await board.click({ position: { x: x!, y: y! } })
}

/** Taps there while the thumb that holds the phone slides over the edge of the board. */
async function putStoneBesideThumb(page: Page, row: number, column: number) {
  const { x, y, width } = await placeOf(gameOf(page).locator('svg.go'))
  const field = width / SIZE
  // The thumb stays in the first column and moves just down, by whole fields.
  const thumb = (down: number) => ({ id: 2, x: x + field / 2, y: y + (down + 0.5) * field })
  const finger = { id: 1, x: x + (column + 0.5) * field, y: y + (row + 0.5) * field }
  const devTools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: (typeof finger)[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', thumb(8))
  await touch('touchMove', thumb(10))
  // Each touch event lists the fingers that are down, so the thumb is named again beside the new
  // finger.
  await touch('touchStart', thumb(10), finger)
  await touch('touchMove', thumb(11), finger)
  await touch('touchMove', thumb(12), finger)
  await touch('touchEnd') // the finger first, by its id
}

/** Gives a function that loses the next move: the connection is cut while that is sent, or only falls silent. */
async function loseMoves(page: Page) {
  // Shared by the connections of this page, so a move can be lost on one that was opened after an
  // earlier loss.
  let next: 'cut' | 'silent' | null = null
  await page.routeWebSocket(/messages/, (connection) => {
    const cloud = connection.connectToServer()
    // Belongs to one connection: when the app gives up a silent one and connects again, the new
    // one passes words on.
    let isSilent = false
    cloud.onMessage((words) => {
      if (!isSilent) connection.send(words)
    })
    connection.onMessage((words) => {
      if (isSilent) return
      if (!next || !String(words).includes('"move"')) return cloud.send(words)
      // In both cases the move itself is not passed on, so the cloud never hears of it from this
      // message.
      if (next === 'cut') void Promise.all([connection.close(), cloud.close()])
      else isSilent = true
      next = null
    })
  })
  return async (trouble: 'cut' | 'silent', move: () => Promise<void>) => {
    next = trouble
    await move()
    // Becomes null when a move was caught. Without this wait the test could go on before anything
    // was lost.
    await expect.poll(() => next).toBe(null)
  }
}

/** Holds back all that the game is told once a move was sent, until the other person has answered it. */
async function answerMoveLate(page: Page) {
  await page.routeWebSocket(/messages/, (connection) => {
    const cloud = connection.connectToServer()
    let held: (string | Buffer)[] | null = null
    connection.onMessage((words) => {
      // A second move sent meanwhile must not empty what is already held.
      if (String(words).includes('"move"')) held ??= []
      cloud.send(words)
    })
    cloud.onMessage((words) => {
      if (!held) return connection.send(words)
      held.push(words)
      const tables = held.filter((one) => String(one).includes('"table"'))
      // The first table shows the move, the second the answer to it. Until both are there the page
      // hears nothing; then it gets them in the order they came.
      if (tables.length < 2) return
      for (const one of held) connection.send(one)
      held = null
    })
  })
}

test('two people who talk in a room play five in a row there, and talk on', async ({ browser }) => {
  const [owner, bo] = await sitDownToPlay(browser, '五子棋')
  // The owner fills row 7 from column 4 to 8. The other alternates between rows 8 and 9, so never
  // gets a row of their own.
  for (let at = 0; at < 5; at++) {
    await expect(gameOf(owner).getByText('轮到你了')).toBeVisible()
    await putStone(owner, 7, 4 + at)
    // The fifth stone wins, so nobody's turn follows.
    if (at === 4) break
    await expect(gameOf(bo).getByText('轮到你了')).toBeVisible()
    await putStone(bo, 8 + (at % 2), 4 + at)
  }
  await expect(gameOf(owner).getByText('你赢了')).toBeVisible()
  await expect(gameOf(bo).getByText('你输了')).toBeVisible()

  await front(bo).getByRole('button', { name: '聊一聊...' }).click()
  await front(bo).getByRole('textbox').fill('再来一局？')
  await front(bo).getByRole('button', { name: '发送' }).click()
  await expect(front(owner).getByText('再来一局？')).toBeVisible()
})

test('a tap on a game leads to a place at its table, which waits while the room is small', async ({ page }) => {
  const lose = await loseMoves(page)
  await signIn(page, { nickname: '小雪' })
  await page.goto('/')
  await page.getByRole('tab', { name: '派对' }).click()
  await front(page).getByRole('button', { name: '更多' }).first().click()
  const game = front(page).getByRole('button', { name: '五子棋', exact: true }).last()
  await expect(game).toBeInViewport({ ratio: 1 }) // a click would scroll there, against the tab that slides in
  await game.click()
  await expect(gameOf(page).getByText('轮到你了')).toBeVisible()
  // The other person has begun. A move that gets lost is sent again, and stays on the board until then.
  const stones = gameOf(page).locator('.stone')
  for (const [trouble, count] of [
    ['cut', 2],
    ['silent', 4],
  ] as const) {
    // With the residents stopped the count rests at the own stone: 2 after the first move, 3 once
    // they answer, then 4 and 5. The count also serves as the column, which gives each move a free
    // point.
    const letResidentsPlay = cloud.stopResidents()
    await lose(trouble, () => putStone(page, 0, count))
    await expect(stones).toHaveCount(count)
    letResidentsPlay()
    await expect(stones).toHaveCount(count + 1)
    await expect(gameOf(page).getByText('轮到你了')).toBeVisible()
  }
  await front(page).getByRole('button', { name: '返回' }).click()
  await page
    .locator('.float-window')
    .getByRole('button', { name: /五子棋擂台/ })
    .click()
  await expect(gameOf(page).getByText('轮到你了')).toBeVisible()
  await expect(stones).toHaveCount(5)
})

test('a stone lies where one tapped: not under a thumb on the board, nor where one tapped again on a slow connection', async ({
  page,
}) => {
  await answerMoveLate(page)
  await signIn(page)
  await page.goto(linkTo(`room?id=${roomCalled('五子棋擂台')}`))
  await gameOf(page).getByRole('button', { name: '加入游戏' }).click()
  await expect(gameOf(page).getByText('轮到你了')).toBeVisible()
  const stones = gameOf(page).locator('.stone')
  const before = await stones.count()
  const letResidentsPlay = cloud.stopResidents()
  await putStone(page, 0, 1)
  // Tapped before the page has heard of the first move. It must not become a stone, so just two
  // are added: the first tap and the answer.
  await putStone(page, 0, 5)
  letResidentsPlay()
  await expect(stones).toHaveCount(before + 2)
  await putStoneBesideThumb(page, 0, 9)
  await expect(stones).toHaveCount(before + 4)
  // Stones are listed in the order they were played, so this is the one after the earlier pair.
  // Column 9 has its middle at 9.5; a stone under the thumb would be at 0.5.
  await expect(stones.nth(before + 2)).toHaveAttribute('cx', '9.5')
})

test('who is asked in a chat finds a card, and plays in the room of the other', async ({ browser }) => {
  const { page: mei, phone } = await newPhone(browser, { nickname: '小梅', isRealNameKnown: true })
  const { page: bo, phone: other } = await newPhone(browser, { nickname: '阿博' })
  // A message each way puts the chat into both lists, where it is opened below.
  cloud.tell('message', other, phone, 'text', '来玩吗')
  cloud.tell('message', phone, other, 'text', '来呀')
  for (const page of [mei, bo]) await page.goto('/')
  await mei.getByRole('tab', { name: '消息' }).click()
  await front(mei).getByText('阿博').click()
  await front(mei).getByRole('button', { name: '五子棋' }).click()
  await front(mei).getByRole('button', { name: '发起邀请' }).click()
  await expect(gameOf(mei).getByText('等待对手加入')).toBeVisible() // who sat down first begins
  // Sets the room aside without leaving it: the seat is kept, and the small window leads back to
  // it.
  await front(mei).getByRole('button', { name: '挂起' }).click()
  await bo.getByRole('tab', { name: '消息' }).click()
  await front(bo).getByText('小梅').click()
  await Promise.all([untilSaid(mei, '阿博 进入了房间'), front(bo).getByRole('button', { name: '加入游戏' }).click()])
  await mei
    .locator('.float-window')
    .getByRole('button', { name: /派对房/ })
    .click()
  await expect(gameOf(mei).getByText('轮到你了')).toBeVisible()
  await expect(gameOf(bo).getByText('对方思考中')).toBeVisible()
})
