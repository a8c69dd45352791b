/*
 * Listens for two commands and passes what they tell to the user store, the tracking and the
 * balance. The type of business in a notice decides between a top-up and a membership, and both
 * are followed by an update of the diamond balance. The end of the first top-up offer is handled
 * apart from that, by the command.
 */
import { isFirstForAccount } from '../core/isFirstForAccount'
import { find } from '../core/services'
import { trackFirstOrder } from '../core/tracking'
import type { ImMessage } from '../models/im'
import { int, Model, text } from '../models/Model'
import { MineVipModel } from '../models/session'
import { BusinessType, isFromSystem, systemNoticeExtra } from './systemNoticeExtra'
import { updateDiamondBalance } from './updateDiamondBalance'

class TopUp extends Model('TopUp', { currency_mark: text, currency_number: int }) {}

/** Updates the balance, the membership and the first top-up offer when the server tells of a payment. */
export class PaymentMessageListener {
  constructor(hub = find('ImMessageHub')) {
    hub.register({ cmds: ['system_notice', 'finish_first_charge_package'], onNewMessage: this.onMessage })
  }

  private onMessage = (message: ImMessage, _: unknown, cmd: string | null) => {
    // This branch looks at the command and not at the content, so it has to check the sender
    // itself.
    if (cmd === 'finish_first_charge_package' && isFromSystem(message)) find('UserStore').firstChargeOffer.change(null)
    const business = systemNoticeExtra(message)
    if (business.business_type === BusinessType.topUp) trackFirstPayment(TopUp.fromJson(business))
    else if (business.business_type === BusinessType.vip) updateVip(business)
    else return
    // Other business has returned above. A membership without its numbers does not get here
    // either, as `updateVip` throws.
    updateDiamondBalance()
  }
}

/** Reports the account's first payment to the advertising statistics. */
function trackFirstPayment({ currencyMark, currencyNumber }: TopUp) {
  // The amount is checked first, because asking `isFirstForAccount` uses up the one yes. With 0, 6
  // and 30 in turn, 0 never asks, 6 is reported and 30 is not.
  if (currencyNumber > 0 && isFirstForAccount('did_first_pay')) trackFirstOrder(currencyMark, currencyNumber)
}

function updateVip({ vip_type: isVip, expire_timestamp: expireTimestamp }: Readonly<Record<string, unknown>>) {
  // The fields come unchecked from the message. They are tested before the store is touched, so a
  // bad notice leaves the old membership whole.
  if (typeof isVip !== 'number' || typeof expireTimestamp !== 'number') throw new TypeError('no membership')
  const store = find('UserStore')
  // Starts from the membership already known, so that fields such as `isContSub` survive; an empty
  // one stands in when no own info is there yet.
  const vip = store.mineInfo.peek()?.vip ?? new MineVipModel()
  store.mineInfo.change({ vip: vip.with({ isVip, expireTimestamp }) })
}
