import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { batch, computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import { whenTrue } from '../../core/whenTrue'
import type { FirstChargeProduct, PaymentProduct } from '../../models/payment'
import { showToast } from '../../ui/toast'
import { findPaymentService, type PaymentOutcome, type PaymentService } from '../payment/PaymentService'
import { type PaymentMethodName, paymentMethodOfProduct, paymentMethodsOf } from '../payment/paymentMethods'
import { firstChargeOffer } from './firstChargeOffer'

const TABS = 1

/** `pay` has already said why it failed. */
const toasts: Readonly<Partial<Record<PaymentOutcome, AppText>>> = {
  paySuccess: '购买成功',
  startSuccess: '购买已发起',
  canceled: '购买已取消',
}

/** The offer has two packages, a cheap one and a regular one, and each of them once for every payment method. */
export class FirstChargeController extends Controller {
  readonly offer = this.dialog.arguments
  /** Each group on a tab of its own; otherwise both side by side. */
  readonly hasTabs = this.offer.uiType === TABS
  readonly isCheapTab = reactive(true)
  readonly method = reactive<PaymentMethodName>('wechat')
  readonly isPaying = reactive(false)

  constructor(
    private dialog: Layer<FirstChargeProduct>,
    private payments: Pick<PaymentService, 'pay'> = findPaymentService(),
  ) {
    super()
    trackEvent('first_recharge_page_show')
    this.keepMethodAvailable()
    // Closes when the offer was bought in another tab, or on another device.
    const isOver = computed(() => !firstChargeOffer() && !this.isPaying.value)
    this.own(whenTrue(isOver, () => this.close()))
  }

  /** The packages on the tab that is shown, or all of them. */
  get products(): readonly PaymentProduct[] {
    const { cheapProducts, products } = this.offer
    if (!this.hasTabs) return [...cheapProducts, ...products]
    return this.isCheapTab.value ? cheapProducts : products
  }

  get methods(): readonly PaymentMethodName[] {
    return paymentMethodsOf(this.products)
  }

  selectTab = (isCheap: boolean) => {
    trackEvent('first_recharge_tab_click', { click_content: isCheap ? '1元' : '6元' })
    batch(() => {
      this.isCheapTab.value = isCheap
      this.keepMethodAvailable()
    })
  }

  selectMethod = (method: PaymentMethodName) => {
    this.method.value = method
  }

  close = () => this.dialog.close()

  /** Call it in the tap's own handler: otherwise the browser blocks the payment tab. */
  buy = async (isCheap: boolean) => {
    if (this.isPaying.peek()) return
    const group = isCheap ? this.offer.cheapProducts : this.offer.products
    const product = group.find((one) => paymentMethodOfProduct(one) === this.method.peek())
    if (!product) return showToast(tr('暂无可用的支付方式'))
    trackEvent('first_recharge_button_click', { click_content: product.name.includes('1元') ? '1元抢购' : '6元抢购' })
    this.isPaying.value = true
    const outcome = await this.payments.pay(this.method.peek(), product.id, this)
    if (outcome === 'paySuccess') find('UserStore').firstChargeOffer.change(null)
    if (this.isClosed) return
    if (toasts[outcome]) showToast(tr(toasts[outcome]))
    if (outcome === 'startSuccess') this.close()
    this.isPaying.value = false
  }

  private keepMethodAvailable() {
    if (!this.methods.includes(this.method.peek())) this.method.value = this.methods[0] ?? 'wechat'
  }
}
