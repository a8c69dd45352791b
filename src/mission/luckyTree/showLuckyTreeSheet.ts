import { frontPage, isRouteOnStack } from '../../core/navigation'
import { trackEvent } from '../../core/tracking'
import { openSheet } from '../../ui/layers/open'
import { LuckyTreeController } from './LuckyTreeController'
import type { TreePlace } from './TreePlace'

const SHEET = 'luck_tree_sheet'

/** What opens in place of the tree. Once it has closed, the tree comes back. */
export type Detour = 'shop' | 'backpack'

const loadSheet = () => import('./LuckyTreeSheet')

/** Opens the lucky tree. Resolves when the person is done with it. `source` is for the statistics. */
export async function showLuckyTreeSheet(place: TreePlace, source: string) {
  if (isRouteOnStack(SHEET)) return
  const game = new LuckyTreeController(place, source)
  const page = frontPage()
  // A link can lead away from the shop to another page, while the room sounds on in its small window.
  while (!place.isClosed && frontPage() === page) {
    const detour = await openSheet<LuckyTreeController, Detour>(SHEET, loadSheet, game, { barrierOpacity: 0 })
    if (detour === 'shop') await openLuckyStoreSheet(game.roomId)
    else if (detour === 'backpack') await place.openBackpack()
    else break
  }
  trackEvent('lucky_tree_quit')
  game.dispose()
}

const openLuckyStoreSheet = (roomId: number) =>
  openSheet('luck_tree_shop_sheet', () => import('./LuckyStoreSheet'), roomId, { barrierOpacity: 0 })
