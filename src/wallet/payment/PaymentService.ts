import { Controller } from '../../core/Controller'
import { logInfo } from '../../core/log'
import { find } from '../../core/services'
import { outsideUrl } from '../../core/settings'
import { tr } from '../../core/translations'
import type { Session } from '../../core/UserStore'
import type { PaymentOrder } from '../../models/payment'
import { listenLifecycle } from '../../platform/lifecycle'
import { openPayerTab, type PayerTab } from '../../platform/payments/payerTab'
import { payWithWeChat, type WeChatPayRequest } from '../../platform/payments/payWithWeChat'
import { showToast } from '../../ui/toast'
import { refreshDiamondBalance } from '../refreshDiamondBalance'
import { createPaymentOrder } from './paymentApi'
import type { PaymentMethodName } from './paymentMethods'

/** `startSuccess`: a payer's page has opened, and how it ends the server alone will tell. */
export type PaymentOutcome = 'startSuccess' | 'paySuccess' | 'canceled' | 'failed'

const browserPayers = { openPayerTab, payWithWeChat: payWithWeChat(outsideUrl('payer')), listenLifecycle }

/**
 * Orders from the server and hands the order to who is to be paid. The outcome is for the button alone: what was paid
 * arrives by the server's word.
 */
export class PaymentService extends Controller {
  private isAskingWhenBack = false

  constructor(private payers = browserPayers) {
    super()
  }

  /**
   * Call it in the tap itself: a payer's tab opens for nothing else. Who has left the page that asks before the order
   * was there is not led to a payer.
   */
  pay = async (method: PaymentMethodName, productId: number, page: Controller): Promise<PaymentOutcome> => {
    if (method === 'google' || method === 'apple') return this.fail('暂不支持此支付渠道')
    const tab = method === 'alipay' ? this.payers.openPayerTab() : null
    if (method === 'alipay' && !tab) return this.fail('支付宝支付发起失败')
    const { data: order } = await createPaymentOrder(productId)
    const hasLeft = this.isClosed || page.isClosed
    if (hasLeft || !order?.orderNo) {
      tab?.close()
      return hasLeft ? 'canceled' : this.fail('创建订单失败')
    }
    logInfo(`创建订单成功 ${order.orderNo}`, 'payment')
    return tab ? this.payInTab(tab, order) : this.payWithWeChat(order)
  }

  private payInTab(tab: PayerTab, { paymentData }: PaymentOrder): PaymentOutcome {
    if (!tab.goTo(String(paymentData.pay_url ?? ''))) {
      tab.close()
      return this.fail('支付宝支付发起失败')
    }
    this.askWhenBack()
    return 'startSuccess'
  }

  private async payWithWeChat({ paymentData }: PaymentOrder): Promise<PaymentOutcome> {
    const { errCode, errStr = '' } = await this.payers.payWithWeChat(readRequest(paymentData), this.signal)
    logInfo(`wxpayResponseHandler ${errCode} ${errStr}`, 'payment')
    if (this.isClosed || errCode === -2) return 'canceled'
    if (errCode !== 0) return 'failed'
    showToast(tr('支付成功'))
    void refreshDiamondBalance()
    return 'paySuccess'
  }

  /** Who comes back from a payer's page sees at once what they have, even where the server's word was lost. */
  private askWhenBack() {
    if (this.isAskingWhenBack) return
    this.isAskingWhenBack = true
    this.own(this.payers.listenLifecycle((state) => state === 'resumed' && void refreshDiamondBalance()))
  }

  private fail(why: string): PaymentOutcome {
    showToast(tr(why))
    return 'failed'
  }
}

function readRequest(data: Readonly<Record<string, unknown>>): WeChatPayRequest {
  const text = (key: string) => String(data[key] ?? '')
  return {
    appId: text('appid'),
    partnerId: text('partner_id'),
    prepayId: text('prepay_id'),
    packageValue: text('package'),
    nonceStr: text('nonce_str'),
    timestamp: Number.parseInt(text('timestamp'), 10) || 0,
    sign: text('sign'),
  }
}

/** Once its button is free again. What went well was told before. */
export function sayPaymentOutcome(outcome: PaymentOutcome) {
  if (outcome === 'canceled') showToast(tr('支付已取消'))
  if (outcome === 'failed') showToast(tr('支付请求失败'))
}

const services = new WeakMap<Session, PaymentService>()

/** The one of this login: a payment that is still open when it ends is cancelled with it. */
export function findPaymentService(): PaymentService {
  const session = find('UserStore').session!
  const known = services.get(session)
  if (known) return known
  const service = session.keep(new PaymentService())
  services.set(session, service)
  return service
}
