import { openSheet } from '../../ui/layers/open'
import type { LuckyTreeController } from './LuckyTreeController'

/** Lets the person buy drops of water, each with a pack for the tree. */
export const showFertilizerPurchaseSheet = (game: LuckyTreeController) =>
  openSheet('fertilizer_purchase_sheet', () => import('./FertilizerPurchaseSheet'), game, { barrierOpacity: 0 })
