import { FirstChargeProduct } from '../../src/models/payment'
import { partnerId } from '../people/seededPeople'
import { answer, type CloudModule } from '../server/http'
import { askedLanguage } from '../texts'
import { firstPackages, isFromStore, soldHere } from './packages'

/** How the app shows the two prices: each on a tab of its own, or both side by side. */
const TABS = 1
const SIDE_BY_SIDE = 2

const productsFor = (price: number) => soldHere(firstPackages).filter((product) => product.price === price * 100)

/** The offer for a first top-up, for whoever has never paid. */
export const firstOffer: CloudModule = {
  serve(api) {
    api.get('/v1/payment/first_recharge/banner', {}, (me) => {
      if (me.hasPaid) return answer(FirstChargeProduct.of({}))
      const isSideBySide = me.id === partnerId
      // With one payment channel there is nothing to choose, and the picture is shorter.
      const size = isFromStore() ? '-short' : ''
      const picture = (what: string) => `cloud:/pictures/offer/${what}-${askedLanguage()}${size}.svg`
      return answer(
        FirstChargeProduct.whole({
          uiType: isSideBySide ? SIDE_BY_SIDE : TABS,
          banner: picture(isSideBySide ? 'both' : '6'),
          cheapBanner: picture('1'),
          cheapProducts: productsFor(1),
          products: productsFor(6),
        }),
      )
    })
  },
}
