/*
 * Plays a whole game of blocks with two people, through the mouse alone. Positions are read from
 * the drawn pictures, a fitting place is worked out here, and the piece is dragged there; the
 * rounds repeat until a result shows. The loop comes to an end because boards fill up with gaps.
 */
import type { Locator, Page } from '@playwright/test'
import { expect, test } from './journey'
import { gameOf, sitDownToPlay } from './sitDownToPlay'

const SIZE = 8
/** How far a dragged piece is above the finger. */
const ABOVE = 36

/** The row and the column of each block in a picture. */
const blocksIn = (picture: Locator) =>
  picture.evaluateAll((blocks) =>
    blocks.map((block) => ['y', 'x'].map((side) => Math.floor(Number(block.getAttribute(side))))),
  )

/** Drags a piece to where it fits, leaving gaps, so that the game ends soon. */
async function placeOne(page: Page) {
  const game = gameOf(page)
  // Each cell becomes one number: row 2, column 3 is 2 * 8 + 3 = 19.
  const taken = (await blocksIn(game.locator('.mine .taken'))).map(([row, column]) => row! * SIZE + column!)
  for (const piece of await game.locator('.piece:has(rect)').all()) {
    const own = await blocksIn(piece.locator('rect'))
    // 27 and 64 have no common factor, so the steps 0, 27, 54, 17 and so on reach each of the 64
    // cells once, scattered over the board.
    const spots = Array.from({ length: SIZE * SIZE }, (_, at) => (at * 27) % (SIZE * SIZE))
    const spot = spots.find((at) =>
      own.every(([down, right]) => {
        const [row, column] = [Math.floor(at / SIZE) + down!, (at % SIZE) + right!]
        return row < SIZE && column < SIZE && !taken.includes(row * SIZE + column)
      }),
    )
    // If no piece fits, the function ends without a move, and the other person may still go on.
    if (spot === undefined) continue
    const [rows, columns] = [0, 1].map((side) => Math.max(...own.map((block) => block[side]!)) + 1)
    const from = (await piece.boundingBox())!
    const board = (await game.locator('.mine').boundingBox())!
    const cell = board.width / SIZE
    await page.mouse.move(from.x + from.width / 2, from.y + from.height / 2)
    await page.mouse.down()
    // The piece hangs over the finger, so the finger aims at its middle across and below its lower
    // edge. For spot 19 and a piece two wide and one high, that is 4 cells to the right and 3
    // cells down, plus 36 pixels.
    await page.mouse.move(
      board.x + ((spot % SIZE) + columns! / 2) * cell,
      board.y + (Math.floor(spot / SIZE) + rows!) * cell + ABOVE,
      { steps: 3 },
    )
    // The shadow must cover as many cells as the piece has before it is let go, or the drop would
    // not count as a fit.
    await expect(game.locator('.mine .shadow')).toHaveCount(own.length)
    await page.mouse.up()
    // Waiting for the shadow to go keeps the next reading of the board from coming too early.
    await expect(game.locator('.shadow')).toHaveCount(0)
    return
  }
}

test('two people drag the same blocks on boards of their own, until nothing fits any more', async ({ browser }) => {
  const people = await sitDownToPlay(browser, '方块大师')
  const [owner, guest] = people
  await expect(gameOf(owner).locator('.piece rect')).not.toHaveCount(0)
  const [ours, theirs] = await Promise.all(people.map((page) => blocksIn(gameOf(page).locator('.piece rect'))))
  expect(ours).toEqual(theirs)

  await placeOne(owner)
  const placed = await blocksIn(gameOf(owner).locator('.mine .taken'))
  await expect.poll(() => blocksIn(gameOf(guest).locator('.other .taken'))).toEqual(placed)

  const result = gameOf(owner).getByText(/你赢了|你输了|平局/)
  while (!(await result.isVisible())) for (const page of people) await placeOne(page)
  await expect(gameOf(guest).getByText(/你赢了|你输了|平局/)).toBeVisible()
})
