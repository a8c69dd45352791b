import { Controller } from '../../core/Controller'
import { isDomesticChannel } from '../../core/device'
import { logError, logInfo } from '../../core/log'
import { ofLogin } from '../../core/ofLogin'
import { doubtReach, onceReached } from '../../core/reach'
import { outsideUrl } from '../../core/settings'
import { type AppText, tr } from '../../core/translations'
import { deepEquals } from '../../models/deepEquals'
import type { PaymentOrder, PaymentProduct } from '../../models/payment'
import { listenLifecycle } from '../../platform/lifecycle'
import { openPayerTab, type PayerTab } from '../../platform/payments/payerTab'
import { payWithWeChat, type WeChatPayRequest } from '../../platform/payments/payWithWeChat'
import { BrowserStore, type Store, type StorePurchase } from '../../platform/payments/Store'
import { showToast } from '../../ui/toast'
import { listenForDiamonds, refreshDiamondBalance } from '../refreshDiamondBalance'
import { createPaymentOrder, fetchPaymentProducts, finishStoreOrder } from './paymentApi'
import type { PaymentMethodName } from './paymentMethods'

/** `startSuccess`: a payer's page has opened, and how it ends the server alone will tell. */
export type PaymentOutcome = 'startSuccess' | 'paySuccess' | 'canceled' | 'failed'

const TAG = 'payment'

const browserPayers = () => ({
  openPayerTab,
  payWithWeChat: payWithWeChat(outsideUrl('payer')),
  /** Copies that came another way have none. */
  store: isDomesticChannel() ? null : (new BrowserStore(outsideUrl('store'), outsideUrl('payer')) as Store),
  listenLifecycle,
})

/**
 * Orders from the server and hands the order to who is to be paid. The outcome is for the button alone: what was paid
 * arrives by the server's word. Why something failed is said here.
 */
export class PaymentService extends Controller {
  /** Diamonds on offer, as they were last heard of. */
  products: readonly PaymentProduct[] = []
  private isAskingWhenBack = false

  constructor(private payers: ReturnType<typeof browserPayers> = browserPayers()) {
    super()
    if (payers.store) this.own(payers.store.listen(this.onPurchaseUpdate))
  }

  /** Null: they could not be had. */
  loadProducts = async (): Promise<readonly PaymentProduct[] | null> => {
    const hear = listenForDiamonds()
    const { data } = await fetchPaymentProducts()
    if (!data || this.isClosed) return null
    if (data.diamondBalance !== null) hear(data.diamondBalance)
    // What is still the same is not drawn anew.
    if (!deepEquals(this.products, data.products)) this.products = data.products
    return this.products
  }

  /**
   * Call it in the tap itself: a payer's tab opens for nothing else. Who has left the page that asks before the order
   * was there is not led to a payer.
   */
  pay = async (method: PaymentMethodName, productId: number, page: Controller): Promise<PaymentOutcome> => {
    if (method === 'google' || (method === 'apple' && !this.payers.store)) return this.fail('暂不支持此支付渠道')
    const tab = method === 'alipay' ? this.payers.openPayerTab(tr('正在前往支付宝...')) : null
    if (method === 'alipay' && !tab) return this.fail('支付宝支付发起失败')
    const { data: order } = await createPaymentOrder(productId)
    const hasLeft = this.isClosed || page.isClosed
    if (hasLeft || !order?.orderNo) {
      tab?.close()
      return hasLeft ? 'canceled' : this.fail('创建订单失败')
    }
    logInfo(`创建订单成功 ${order.orderNo}`, TAG)
    if (tab) return this.payWithAlipay(tab, order)
    return method === 'apple' ? this.buyStoreProduct(order) : this.payWithWeChat(order)
  }

  private payWithAlipay(tab: PayerTab, { paymentData }: PaymentOrder): PaymentOutcome {
    if (!tab.goTo(String(paymentData.pay_url ?? ''))) {
      tab.close()
      return this.fail('支付宝支付发起失败')
    }
    this.askWhenBack()
    return 'startSuccess'
  }

  private async payWithWeChat({ paymentData }: PaymentOrder): Promise<PaymentOutcome> {
    const { errCode, errStr = '' } = await this.payers.payWithWeChat(readRequest(paymentData), this.signal)
    logInfo(`wxpayResponseHandler ${errCode} ${errStr}`, TAG)
    if (this.isClosed) return 'canceled'
    if (errCode === -2) {
      void refreshDiamondBalance() // who left may have paid before
      return 'canceled'
    }
    if (errCode === 1) {
      showToast(tr('处理中...')) // who sees nothing happen would pay again
      return 'startSuccess'
    }
    if (errCode !== 0) return this.fail('支付失败: ', errStr)
    showToast(tr('支付成功'))
    void refreshDiamondBalance()
    return 'paySuccess'
  }

  private async buyStoreProduct({ orderNo }: PaymentOrder): Promise<PaymentOutcome> {
    const isOpen = await this.payers.store!.buy(orderNo, this.signal)
    return isOpen ? 'startSuccess' : this.fail('商品信息请求失败')
  }

  /** What the store has sold is completed only once the server has taken it: until then the store tells of it again. */
  private onPurchaseUpdate = async (purchase: StorePurchase) => {
    const { status, orderNo, purchaseId, error = '' } = purchase
    logInfo(`PurchaseStatus update ${orderNo} ${purchaseId} ${status}`, TAG)
    if (status === 'pending') return showToast(tr('处理中...'))
    if (status === 'canceled') return showToast(tr('购买已取消'))
    if (status === 'error') return showToast(tr('购买失败: ') + error)
    const answer = await finishStoreOrder(purchaseId, orderNo)
    if (this.isClosed) return
    if (!answer.isSuccess) {
      const isRefused = answer.status === 'error' && (answer.code ?? 0) < 500
      if (!isRefused) this.hearAgain()
      return showToast(tr('购买验证失败: ') + answer.errorMessage)
    }
    showToast(tr('购买成功'))
    void refreshDiamondBalance()
    await this.payers.store!.complete(purchase).catch((trouble) => {
      logError(`completePurchase ${trouble}`, TAG)
      this.hearAgain()
    })
  }

  /** What was paid for is not to wait for the next start. */
  private hearAgain() {
    doubtReach()
    this.own(onceReached(() => this.payers.store!.tellAgain()))
  }

  /** Who comes back from a payer's page sees at once what they have, even where the server's word was lost. */
  private askWhenBack() {
    if (this.isAskingWhenBack) return
    this.isAskingWhenBack = true
    this.own(this.payers.listenLifecycle((state) => state === 'resumed' && void refreshDiamondBalance()))
  }

  private fail(why: AppText, details = ''): PaymentOutcome {
    showToast(tr(why) + details)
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

/** The one of this login: a payment that is still open when it ends is cancelled with it. */
export const findPaymentService = ofLogin((session) => session.keep(new PaymentService()))
