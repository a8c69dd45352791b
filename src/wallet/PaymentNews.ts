/*
 * Carries payment notices over into the user store: a top-up may be reported as the first order, a
 * membership changes the own info, and both update the diamond balance. `businessOf` lets through
 * what the system account sent and gives an empty object otherwise, so `hear` then finds no type
 * and stops.
 */
import { isFirstForAccount } from '../core/isFirstForAccount'
import { find } from '../core/services'
import { trackFirstOrder } from '../core/tracking'
import type { ImMessage } from '../models/im'
import { int, Model, text } from '../models/Model'
import { MineVipModel } from '../models/session'
import { Business, businessOf, isFromSystem } from './businessOf'
import { updateDiamondBalance } from './updateDiamondBalance'

/**
 * Fields are declared under their names in the message and read in camel case, as `noteOrder`
 * does.
 */
class TopUp extends Model('TopUp', { currency_mark: text, currency_number: int }) {}

/** What was paid changes the own page, wherever the person is. */
export class PaymentNews {
  constructor(hub = find('ImMessageHub')) {
    hub.register({ cmds: ['system_notice', 'finish_first_charge_package'], onNewMessage: this.hear })
  }

  private hear = (message: ImMessage, _: unknown, cmd: string | null) => {
    // `businessOf` guards the lines below, not this one, hence the separate check of the sender.
    if (cmd === 'finish_first_charge_package' && isFromSystem(message)) find('UserStore').firstChargeOffer.value = null
    const business = businessOf(message)
    if (business.business_type === Business.topUp) noteOrder(TopUp.fromJson(business))
    else if (business.business_type === Business.vip) changeVip(business)
    else return
    updateDiamondBalance()
  }
}

/** Advertisers hear of the first one. */
function noteOrder({ currencyMark, currencyNumber }: TopUp) {
  // The order of the two conditions matters: an order of 0 must not take the place of the first
  // one that was paid.
  if (currencyNumber > 0 && isFirstForAccount('did_first_pay')) trackFirstOrder(currencyMark, currencyNumber)
}

function changeVip({ vip_type: isVip, expire_timestamp: expireTimestamp }: Readonly<Record<string, unknown>>) {
  // Throwing here also skips the balance update in `hear`, since nothing usable was told.
  if (typeof isVip !== 'number' || typeof expireTimestamp !== 'number') throw new TypeError('no membership')
  const store = find('UserStore')
  // `with` replaces two fields and keeps the rest, so the whole earlier membership has to be at
  // hand.
  const vip = store.mineInfo.peek()?.vip ?? new MineVipModel()
  store.changeMineInfo({ vip: vip.with({ isVip, expireTimestamp }) })
}
