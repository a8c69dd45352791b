import { Controller } from '../../core/Controller'
import { addRouteListener, readName } from '../../core/layers'
import { logWarning } from '../../core/log'
import { isPageOpen } from '../../core/navigation'
import { find, provide } from '../../core/services'
import { loadFirstChargeOffer } from './firstChargeOffer'
import { type FirstChargePopupTrigger, maybeShowFirstChargeDialog } from './maybeShowFirstChargeDialog'
import { FIRST_CHARGE_DIALOG } from './showFirstChargeDialog'

/** Loads the offer for a first top-up, and shows it by itself after certain pages have closed. */
export class FirstChargePopups extends Controller {
  /** Settles once it is known whether there is an offer. */
  readonly offerLoaded = loadFirstChargeOffer(find('UserStore').session!)

  private shownAt = Number.NEGATIVE_INFINITY

  constructor() {
    super()
    this.own(provide('FirstChargePopups', this))
    this.own(
      addRouteListener((action, name) => {
        const { path } = readName(name)
        if (path === FIRST_CHARGE_DIALOG) this.shownAt = performance.now()
        if (triggersByPage[path] && (action === 'pop' || action === 'remove'))
          this.later(AFTERWARDS_MS, () => void this.offerAfter(path))
      }),
    )
  }

  private async offerAfter(left: string) {
    const hasGoneOn = left === '/room' && isPageOpen(left)
    if (!hasGoneOn) await this.offer(triggersByPage[left]!)
  }

  /** Shows the dialog for the first of these reasons that is due, unless it has just been there. */
  async offer(triggers: readonly FirstChargePopupTrigger[]) {
    if (performance.now() - this.shownAt < PAUSE_MS) return
    try {
      for (const trigger of triggers) if ((await maybeShowFirstChargeDialog(trigger)) !== false) return
    } catch (error) {
      logWarning(`首充弹窗未显示: ${error}`, 'payment')
    }
  }
}

const AFTERWARDS_MS = 500
/** So long after the dialog was shown it does not come up again. */
const PAUSE_MS = 600_000

/** Which triggers are tried, in this order, once a page has closed. */
const triggersByPage: Readonly<Record<string, readonly FirstChargePopupTrigger[]>> = {
  '/chatDetails': ['messageSent', 'giftNoMoney'],
  '/room': ['roomTime', 'giftNoMoney'],
  '/personal': ['giftNoMoney'],
  '/guardRank': ['giftNoMoney'],
}
