import { Controller } from '../../core/Controller'
import { addRouteListener } from '../../core/layers'
import { logWarning } from '../../core/log'
import { find, provide } from '../../core/services'
import { loadFirstChargeOffer } from './firstChargeOffer'
import { type FirstChargePopupTrigger, maybeShowFirstChargeDialog } from './maybeShowFirstChargeDialog'

declare module '../../core/services' {
  interface Services {
    FirstChargeOccasions: FirstChargeOccasions
  }
}

const AFTERWARDS_MS = 500

/** What to think of once a page has closed, in this order. No page has to know of it. */
const occasions: Readonly<Record<string, readonly FirstChargePopupTrigger[]>> = {
  '/chatDetails': ['messageSent', 'giftNoMoney'],
  '/room': ['roomTime', 'giftNoMoney'],
  '/personal': ['giftNoMoney'],
  '/guardRank': ['giftNoMoney'],
}

/** Learns whether there is an offer for a first top-up, and lets it come by itself where it may be welcome. */
export class FirstChargeOccasions extends Controller {
  /** Settles once it is known whether there is an offer. */
  readonly known = loadFirstChargeOffer(find('UserStore').session!)

  constructor() {
    super()
    this.own(provide('FirstChargeOccasions', this))
    this.own(
      addRouteListener((action, name) => {
        const triggers = occasions[name.split('?')[0]!]
        if (triggers && (action === 'pop' || action === 'remove'))
          this.later(AFTERWARDS_MS, () => void this.offer(triggers))
      }),
    )
  }

  private async offer(triggers: readonly FirstChargePopupTrigger[]) {
    try {
      for (const trigger of triggers) if ((await maybeShowFirstChargeDialog(trigger)) !== false) return
    } catch (error) {
      logWarning(`首充弹窗未显示: ${error}`, 'payment')
    }
  }
}
