import { fetchAhead, type Load } from '../core/Slot'
import { find } from '../core/services'
import { LazyView } from '../ui/layers/LazyView'
import type { Flight } from './FlyBannerQueue'

const load: Load<Flight> = () => import('./FlyBanner')

/** A banner that waits for its code would be taken away before it has flown to its end. */
export const prepareBanners = () => fetchAhead(load)

/** Broadcasts fly over every page. */
export function FlyBannerLayer() {
  const flight = find('FlyBannerQueue').flying.value
  return flight ? <LazyView key={flight.id} load={load} input={flight} /> : null
}
