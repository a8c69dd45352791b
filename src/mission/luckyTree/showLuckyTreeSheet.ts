import { frontPage } from '../../core/navigation'
import { openSheet } from '../../ui/layers/open'
import { LuckyTreeController } from './LuckyTreeController'
import type { TreePlace } from './TreePlace'

const SHEET = 'luck_tree_sheet'

/** What opens in place of the tree. Once it has closed, the tree comes back. */
export type Detour = 'shop' | 'backpack'

const loadSheet = () => import('./LuckyTreeSheet')

/** Where the tree is open, or waits for its detour to close: it comes back by itself. */
const open = new WeakSet<TreePlace>()

/** Opens the lucky tree. Resolves when the person is done with it. `source` is for the statistics. */
export async function showLuckyTreeSheet(place: TreePlace, source: string) {
  if (open.has(place)) return
  open.add(place)
  const game = new LuckyTreeController(place, source)
  const page = frontPage()
  // A link can lead away from the shop to another page, while the room sounds on in its small window.
  while (!place.isClosed && frontPage() === page) {
    const detour = await openSheet<LuckyTreeController, Detour>(SHEET, loadSheet, game, { barrierOpacity: 0 })
    if (detour === 'shop') await openLuckyStoreSheet(game.roomId)
    else if (detour === 'backpack') await place.openBackpack()
    else break
  }
  open.delete(place)
  game.dispose()
}

const openLuckyStoreSheet = (roomId: number) =>
  openSheet('luck_tree_shop_sheet', () => import('./LuckyStoreSheet'), roomId, { barrierOpacity: 0 })
