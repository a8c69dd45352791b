import { Controller } from '../../core/Controller'
import { isDomesticChannel } from '../../core/device'
import { logError, logInfo } from '../../core/log'
import { oncePerLogin } from '../../core/oncePerLogin'
import { reportNoAnswer, retryOnceReachable } from '../../core/reachability'
import { outsideUrl } from '../../core/settings'
import { type AppText, tr } from '../../core/translations'
import type { PaymentOrder, PaymentProduct } from '../../models/payment'
import type { ApiResponse } from '../../net/ApiResponse'
import { listenLifecycle } from '../../platform/lifecycle'
import { type AppStore, BrowserAppStore, type StorePurchase } from '../../platform/payments/AppStore'
import { openPaymentTab, type PaymentTab } from '../../platform/payments/openPaymentTab'
import { payWithWeChat, type WeChatPayRequest } from '../../platform/payments/payWithWeChat'
import { showToast } from '../../ui/toast'
import { refreshDiamondBalance, takeDiamondBalance } from '../refreshDiamondBalance'
import { createPaymentOrder, fetchPaymentProducts, finishStoreOrder } from './paymentApi'
import type { PaymentMethodName } from './paymentMethods'

/**
 * Places an order with the server, and hands it to the payment provider. The outcome is only for the button: the server
 * tells by a message what was paid. Toasts by itself why something failed.
 */
export class PaymentService extends Controller {
  /** The packages of diamonds, as last loaded. */
  products: readonly PaymentProduct[] = []
  private isListeningForReturn = false

  constructor(private providers: ReturnType<typeof browserProviders> = browserProviders()) {
    super()
    if (providers.store) this.own(providers.store.listen(this.onPurchaseUpdate))
  }

  loadProducts = async (): Promise<ApiResponse<readonly PaymentProduct[]>> => {
    const answer = await fetchPaymentProducts()
    takeDiamondBalance(answer)
    this.products = answer.data?.products ?? this.products
    return answer.map(({ products }) => products)
  }

  /**
   * Call it in the tap's own handler: otherwise the browser blocks the payment tab. Nothing opens if `page` has closed
   * before the order was placed.
   */
  pay = async (method: PaymentMethodName, productId: number, page: Controller): Promise<PaymentOutcome> => {
    if (method === 'google' || (method === 'apple' && !this.providers.store)) return this.fail('暂不支持此支付渠道')
    const tab = method === 'alipay' ? this.providers.openPaymentTab(tr('正在前往支付宝...')) : null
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

  private payWithAlipay(tab: PaymentTab, { paymentData }: PaymentOrder): PaymentOutcome {
    if (!tab.goTo(String(paymentData.pay_url ?? ''))) {
      tab.close()
      return this.fail('支付宝支付发起失败')
    }
    this.refreshBalanceOnReturn()
    return 'startSuccess'
  }

  private async payWithWeChat({ paymentData }: PaymentOrder): Promise<PaymentOutcome> {
    const { errCode, errStr = '' } = await this.providers.payWithWeChat(readRequest(paymentData), this.signal)
    logInfo(`wxpayResponseHandler ${errCode} ${errStr}`, TAG)
    if (this.isClosed) return 'canceled'
    if (errCode === -2) return 'canceled'
    if (errCode === 1) {
      showToast(tr('处理中...')) // otherwise the person might pay again
      return 'startSuccess'
    }
    if (errCode !== 0) return this.fail('支付失败: ', errStr)
    showToast(tr('支付成功'))
    void refreshDiamondBalance()
    return 'paySuccess'
  }

  private async buyStoreProduct({ orderNo }: PaymentOrder): Promise<PaymentOutcome> {
    const isOpen = await this.providers.store!.buy(orderNo, this.signal)
    return isOpen ? 'startSuccess' : this.fail('商品信息请求失败')
  }

  /** A purchase is completed only once the server has taken it: until then the store reports it again. */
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
      if (!isRefused) this.askStoreToReportAgain()
      return showToast(tr('购买验证失败: ') + answer.errorMessage)
    }
    showToast(tr('购买成功'))
    void refreshDiamondBalance()
    await this.providers.store!.complete(purchase).catch((trouble) => {
      logError(`completePurchase ${trouble}`, TAG)
      this.askStoreToReportAgain()
    })
  }

  /** As soon as the server can be reached: otherwise the purchase would wait for the next start of the app. */
  private askStoreToReportAgain() {
    reportNoAnswer()
    this.own(retryOnceReachable(() => this.providers.store!.tellAgain()))
  }

  /** Whoever returns from a payment page sees the new balance, even if the server's message was lost. */
  private refreshBalanceOnReturn() {
    if (this.isListeningForReturn) return
    this.isListeningForReturn = true
    this.own(this.providers.listenLifecycle((state) => state === 'resumed' && void refreshDiamondBalance()))
  }

  private fail(why: AppText, details = ''): PaymentOutcome {
    showToast(tr(why) + details)
    return 'failed'
  }
}

/** `startSuccess`: a payment page has opened. Only the server will tell how that ends. */
export type PaymentOutcome = 'startSuccess' | 'paySuccess' | 'canceled' | 'failed'

const TAG = 'payment'

const browserProviders = () => ({
  openPaymentTab,
  payWithWeChat: payWithWeChat(outsideUrl('payer'), tr('微信支付')),
  /** Only a copy of the app that came from a store has one. */
  store: isDomesticChannel()
    ? null
    : (new BrowserAppStore(outsideUrl('store'), outsideUrl('payer'), tr('应用商店')) as AppStore),
  listenLifecycle,
})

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

/** The one `PaymentService` of this login. When the login ends, so does a payment that is still open. */
export const findPaymentService = oncePerLogin((session) => session.keep(new PaymentService()))
