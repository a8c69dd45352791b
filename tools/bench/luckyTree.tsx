// The lucky tree, as it lies over a room: at rest, while it is fertilised, and closed again.

import { layers } from '../../src/core/layers'
import { DRAW_MS, type LuckyTreeController } from '../../src/mission/luckyTree/LuckyTreeController'
import { showLuckyTreeSheet } from '../../src/mission/luckyTree/showLuckyTreeSheet'
import { atRest } from './kit/atRest'

const place = { roomId: 0, isClosed: false, openBackpack: async () => {} }

export const open = () => showLuckyTreeSheet(place, '语音房浮窗')

const wait = (ms: number) => new Promise((soon) => setTimeout(soon, ms))
const game = () => layers.value.at(-1)!.arguments as LuckyTreeController

export const rest = () => wait(DRAW_MS)

/** As long as the tree is fertilised: what fell comes after it. */
export async function draw() {
  const { isDrawing } = game()
  void game().draw(1)
  await new Promise<void>((over) => {
    const stop = isDrawing.subscribe((isOn) => {
      if (isOn) return
      over()
      queueMicrotask(() => stop())
    })
  })
}

export async function closeReward() {
  await atRest()
  while (layers.value.at(-1)!.name !== 'luck_tree_sheet') {
    layers.value.at(-1)!.close()
    await atRest()
  }
}
