import { find } from '../../core/services'
import type { Session } from '../../core/UserStore'
import { FirstChargeProduct } from '../../models/payment'
import type { ApiResponse } from '../../net/ApiResponse'
import { AppRequest } from '../../net/AppRequest'
import { loadWithRetries } from '../../net/loadWithRetries'

export const fetchFirstChargeBanner = () =>
  AppRequest.get('/api/v1/payment/first_recharge/banner', { as: FirstChargeProduct })

/** The offer for a first top-up; null if there is none. Reactive. */
export const firstChargeOffer = () => find('UserStore').firstChargeOffer.value

const takeOffer = (answer: ApiResponse<FirstChargeProduct>) =>
  find('UserStore').firstChargeOffer.take(answer.map((offer) => (offer.products.length > 0 ? offer : null)))

/** After a sign-in. Settles once it is known whether there is an offer. */
export async function loadFirstChargeOffer(session: Session) {
  const answer = await loadWithRetries(session, 'firstCharge', fetchFirstChargeBanner)
  if (answer) takeOffer(answer)
}

/** Loads the offer at once, for a person who opens it before `loadFirstChargeOffer` has succeeded. */
export async function askForFirstChargeOffer() {
  const answer = await fetchFirstChargeBanner()
  takeOffer(answer)
  return answer
}
