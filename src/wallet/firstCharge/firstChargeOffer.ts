import { find } from '../../core/services'
import type { Session } from '../../core/UserStore'
import { FirstChargeProduct } from '../../models/payment'
import { AppRequest } from '../../net/AppRequest'
import { loadWithRetries } from '../../net/loadWithRetries'

export const fetchFirstChargeBanner = () =>
  AppRequest.get('/api/v1/payment/first_recharge/banner', { as: FirstChargeProduct })

/** The offer for a first top-up; null if there is none. Reactive. */
export const firstChargeOffer = () => find('UserStore').firstChargeOffer.value

const setOffer = (offer: FirstChargeProduct | null) => {
  if (offer?.products.length) find('UserStore').firstChargeOffer.value = offer
}

/** After a sign-in. Settles once it is known whether there is an offer. */
export async function loadFirstChargeOffer(session: Session) {
  setOffer(await loadWithRetries(session, 'firstCharge', fetchFirstChargeBanner))
}

/** Loads the offer at once, for a person who opens it before `loadFirstChargeOffer` has succeeded. */
export async function askForFirstChargeOffer() {
  const session = find('UserStore').session
  const answer = await fetchFirstChargeBanner()
  if (!session?.isClosed) setOffer(answer.data)
  return answer
}
