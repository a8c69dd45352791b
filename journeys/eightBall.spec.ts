import type { Page } from '@playwright/test'
import type { Socket } from 'socket.io'
import { cloud, expect, test } from './journey'
import { placeOf } from './people'
import { gameOf, sitDownToPlay } from './sitDownToPlay'

// A small iPhone in its browser: the table has to leave the buttons free.
test.use({ viewport: { width: 375, height: 553 } })

/** Aims at a part of the table, pulls a little with the finger below it, and lets go: a strong shot may end the game. */
async function shoot(page: Page, x: number, y: number, meanwhile = async () => {}) {
  const table = gameOf(page).locator('.touch')
  const { width, height } = (await table.boundingBox())!
  await table.click({ position: { x: x * width, y: y * height } })
  const grip = (await gameOf(page).getByRole('slider').boundingBox())!
  await page.mouse.move(grip.x + 200, grip.y + 20)
  await page.mouse.down()
  await page.mouse.move(grip.x + 175, grip.y + 25, { steps: 4 })
  await expect(gameOf(page).getByText('松手击球', { exact: true })).toBeVisible()
  await meanwhile()
  // The next shot may be theirs as well.
  await Promise.all([gameOf(page).getByRole('slider').waitFor({ state: 'hidden' }), page.mouse.up()])
}

/** Pulls a little, while the thumb that holds the phone slides beside that finger. Gives the strength; nothing is shot. */
async function pullBesideThumb(page: Page) {
  const slider = gameOf(page).getByRole('slider')
  const { x, y, width } = await placeOf(slider)
  const thumb = (right: number) => ({ id: 2, x: x + 5 + right, y: y + 20 })
  const finger = (left: number) => ({ id: 1, x: x + width - 20 - left, y: y + 20 })
  const devTools = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchCancel', ...touchPoints: ReturnType<typeof finger>[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints })
  await touch('touchStart', thumb(0))
  await touch('touchStart', thumb(0), finger(0))
  await touch('touchMove', thumb(0), finger(30))
  await expect(slider).not.toHaveAttribute('aria-valuenow', '0')
  await touch('touchMove', thumb(20), finger(30))
  await touch('touchMove', thumb(40), finger(30))
  const strength = await slider.evaluate(async (element) => {
    // Moves arrive with the next frame, and show in the one after it.
    for (let frames = 0; frames < 3; frames++) await new Promise(requestAnimationFrame)
    return Number(element.getAttribute('aria-valuenow'))
  })
  await touch('touchCancel')
  await expect(slider).toHaveAttribute('aria-valuenow', '0')
  return strength
}

/** Cuts the connections to the game, and waits until both phones have come back. */
async function cutGame() {
  let open: Socket[] = []
  const look = () =>
    cloud.change(({ connections }) => {
      open = [...connections!.services.find(({ name }) => name === '/games')!.sockets.values()]
    })
  look()
  const before = open
  for (const socket of before) socket.conn.close()
  await expect
    .poll(() => {
      look()
      return open.filter((socket) => !before.includes(socket)).length
    })
    .toBe(before.length)
}

test('two people play eight-ball: each shot rolls in both windows, then whoever’s turn it is aims', async ({
  browser,
}) => {
  const people = await sitDownToPlay(browser, '桌球')
  const [owner, guest] = people
  await expect(gameOf(owner).getByText('轮到你开球')).toBeVisible()
  await expect(gameOf(guest).getByRole('slider')).toBeHidden()
  expect(await pullBesideThumb(owner)).toBeLessThan(50)

  const turns = () => Promise.all(people.map((page) => gameOf(page).getByRole('slider').isVisible()))
  const ballsLieStill = () => expect.poll(async () => (await turns()).filter(Boolean).length).toBe(1)
  for (let shots = 0; shots < 3; shots++) {
    await ballsLieStill()
    const page = people[(await turns()).indexOf(true)]!
    await shoot(page, 0.75, 0.5, shots === 0 ? cutGame : undefined)
  }

  await ballsLieStill()
  const giveUp = gameOf(guest).getByRole('button', { name: '认输' })
  await expect(giveUp).toBeEnabled()
  const isUnderFinger = await giveUp.evaluate(async (button: HTMLElement) => {
    const { x, y } = button.getBoundingClientRect()
    button.click()
    await new Promise(requestAnimationFrame)
    return document.elementFromPoint(x + 20, y + 10)!.matches('button')
  })
  expect(isUnderFinger, 'a quick second tap gives nothing up').toBe(false)
  await gameOf(guest).getByRole('button', { name: '确定认输？' }).click()
  await expect(gameOf(owner).getByText('你赢了 · 对方认输')).toBeVisible()
  await gameOf(guest).getByRole('button', { name: '再来一局' }).click()
  await expect(gameOf(owner).getByText('对方准备好了')).toBeVisible()
  await expect(gameOf(guest).getByText('等待对手准备')).toBeVisible()
  await gameOf(owner).getByRole('button', { name: '再来一局' }).click()
  await expect(gameOf(guest).getByText('轮到你开球')).toBeVisible()
})
