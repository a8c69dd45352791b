import { Controller } from '../../core/Controller'
import { addRouteListener, readName } from '../../core/layers'
import { logWarning } from '../../core/log'
import { isPageOpen } from '../../core/navigation'
import { find, provide } from '../../core/services'
import { loadFirstChargeOffer } from './firstChargeOffer'
import { type FirstChargePopupTrigger, maybeShowFirstChargeDialog } from './maybeShowFirstChargeDialog'
import { FIRST_CHARGE_DIALOG } from './showFirstChargeDialog'

declare module '../../core/services' {
  interface Services {
    FirstChargeOccasions: FirstChargeOccasions
  }
}

const AFTERWARDS_MS = 500
/** Who has just seen it is not shown it again for another reason. */
const REST_MS = 600_000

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

  private shownAt = Number.NEGATIVE_INFINITY

  constructor() {
    super()
    this.own(provide('FirstChargeOccasions', this))
    this.own(
      addRouteListener((action, name) => {
        const { path } = readName(name)
        if (path === FIRST_CHARGE_DIALOG) this.shownAt = Date.now()
        if (occasions[path] && (action === 'pop' || action === 'remove'))
          this.later(AFTERWARDS_MS, () => void this.offer(path))
      }),
    )
  }

  private async offer(left: string) {
    // Who goes from room to room has left none.
    if ((left === '/room' && isPageOpen(left)) || Date.now() - this.shownAt < REST_MS) return
    try {
      for (const trigger of occasions[left]!) if ((await maybeShowFirstChargeDialog(trigger)) !== false) return
    } catch (error) {
      logWarning(`首充弹窗未显示: ${error}`, 'payment')
    }
  }
}
