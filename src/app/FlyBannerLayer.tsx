import { type Load, preloadScreen } from '../core/Slot'
import { find } from '../core/services'
import { LazyView } from '../ui/layers/LazyView'
import type { FlyingBanner } from './FlyBannerQueue'

const load: Load<FlyingBanner> = () => import('./FlyBanner')

/** Loads the code of banners ahead: one that had to wait for it would vanish before its end. */
export const preloadFlyBanner = () => preloadScreen(load)

/** Shows the banner that flies over all pages now. */
export function FlyBannerLayer() {
  const flight = find('FlyBannerQueue').flying.value
  return flight ? <LazyView key={flight.id} load={load} input={flight} /> : null
}
