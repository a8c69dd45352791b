/*
 * Keeps the choice of package and payment method, and lets one payment run at a time. Products
 * come from the payment service, and the first one sets both the package and the method. From then
 * on a change of method looks for the same price under the new method, and `buy` hands the current
 * choice to `pay`. The views read the reactive fields and call the methods here.
 */
import { Controller } from '../../core/Controller'
import { batch, reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { PaymentProduct } from '../../models/payment'
import { loadable } from '../../net/loadable'
import { showToast } from '../../ui/toast'
import { findPaymentService, type PaymentService } from '../payment/PaymentService'
import { type PaymentMethodName, paymentMethodOfProduct } from '../payment/paymentMethods'

/** Chooses a package of diamonds and a payment method, and buys: for the page and the sheet. */
export class TopupController extends Controller {
  /** The packages. What was last loaded shows at once. */
  readonly products = this.own(
    loadable(() => this.payments.loadProducts(), {
      known: this.payments.products.length > 0 ? this.payments.products : null,
      onFirst: (products) => this.chooseFirst(products),
    }),
  )
  readonly selectedId = reactive<number | null>(null)
  readonly method = reactive<PaymentMethodName>('wechat')
  readonly isPaying = reactive(false)

  constructor(
    scene = '',
    private payments: Pick<PaymentService, 'pay' | 'products' | 'loadProducts'> = findPaymentService(),
  ) {
    super()
    const known = this.products.peek()
    // Packages known from an earlier load are chosen from at once and loaded anew a moment later.
    // Without them the load starts right here.
    if (known) this.chooseFirst(known)
    else void this.products.load()
    this.later(0, () => {
      trackEvent('recharge_page', { enter_type: scene })
      if (known) void this.products.load()
    })
  }

  get selectedProduct(): PaymentProduct | null {
    // Null when nothing is chosen, and also when a newer list no longer has the chosen id.
    return this.products.value?.find(({ id }) => id === this.selectedId.value) ?? null
  }

  private chooseFirst([first]: readonly PaymentProduct[]) {
    // An empty list leaves the method and the choice as they were.
    if (!first) return
    // The method follows the package, because the page shows only packages of the chosen method:
    // otherwise the selected tile could be hidden.
    this.method.value = paymentMethodOfProduct(first)
    this.selectedId.value = first.id
  }

  select = ({ id }: PaymentProduct) => {
    this.selectedId.value = id
  }

  /** Keeps the chosen package, if it can be bought by this method too. */
  selectMethod = (method: PaymentMethodName) => {
    if (method === this.method.peek()) return
    const before = this.selectedProduct
    // The same package has another id for each method, so it is found by price: from 6800 by
    // WeChat to 6800 by Alipay. With nothing chosen the price is undefined and no product matches.
    const same = this.products
      .peek()
      ?.find((product) => paymentMethodOfProduct(product) === method && product.price === before?.price)
    // Both change in one step, so that no view sees the new method with a package of the old one.
    batch(() => {
      this.method.value = method
      this.selectedId.value = same?.id ?? null
    })
  }

  buy = async () => {
    if (this.isPaying.peek()) return
    const product = this.selectedProduct
    if (!product) return showToast(tr('请选择商品'))
    // Set before the first wait, so a second tap already finds it true.
    this.isPaying.value = true
    // Nothing may be awaited before this call, or the browser blocks the payment tab. `this` lets
    // `pay` notice that the page has closed while the order was being placed.
    const outcome = await this.payments.pay(this.method.peek(), product.id, this)
    this.isPaying.value = false
    // Failures have been told by `pay` itself. Who has left the page is told nothing.
    if (outcome === 'canceled' && !this.isClosed) showToast(tr('支付已取消'))
  }
}
