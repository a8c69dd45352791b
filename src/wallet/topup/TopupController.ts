import { Controller } from '../../core/Controller'
import { batch, reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import type { PaymentProduct } from '../../models/payment'
import { showToast } from '../../ui/toast'
import { findPaymentService, type PaymentService } from '../payment/PaymentService'
import { type PaymentMethodName, paymentMethodOfProduct } from '../payment/paymentMethods'

/** Chooses a package of diamonds and a payment method, and buys: for the page and the sheet. */
export class TopupController extends Controller {
  readonly state = reactive<'loading' | 'failed' | 'ready'>('loading')
  readonly products = reactive<readonly PaymentProduct[]>([])
  readonly selectedId = reactive<number | null>(null)
  readonly method = reactive<PaymentMethodName>('wechat')
  readonly isPaying = reactive(false)

  constructor(
    scene = '',
    private payments: Pick<PaymentService, 'pay' | 'products' | 'loadProducts'> = findPaymentService(),
  ) {
    super()
    // Shows what was last loaded at once, and loads it again behind.
    if (payments.products.length > 0) this.show(payments.products)
    else void this.load()
    this.later(0, () => {
      trackEvent('recharge_page', { enter_type: scene })
      if (this.state.peek() === 'ready') void this.load()
    })
  }

  get selectedProduct(): PaymentProduct | null {
    return this.products.value.find(({ id }) => id === this.selectedId.value) ?? null
  }

  readonly load = this.own(
    upToDate(
      () => {
        if (this.state.peek() === 'failed') this.state.value = 'loading'
        return this.payments.loadProducts()
      },
      {
        show: (products) => {
          if (products?.length) this.show(products)
          else if (this.state.peek() === 'loading') this.state.value = 'failed'
        },
      },
    ),
  )

  private show(products: readonly PaymentProduct[]) {
    const isFirst = this.products.peek().length === 0
    batch(() => {
      this.products.value = products
      this.state.value = 'ready'
      if (!isFirst) return // somebody may have chosen by now
      this.method.value = paymentMethodOfProduct(products[0]!)
      this.selectedId.value = products[0]!.id
    })
  }

  select = ({ id }: PaymentProduct) => {
    this.selectedId.value = id
  }

  /** Keeps the chosen package, if it can be bought by this method too. */
  selectMethod = (method: PaymentMethodName) => {
    if (method === this.method.peek()) return
    const before = this.selectedProduct
    const same = this.products
      .peek()
      .find((product) => paymentMethodOfProduct(product) === method && product.price === before?.price)
    batch(() => {
      this.method.value = method
      this.selectedId.value = same?.id ?? null
    })
  }

  buy = async () => {
    if (this.isPaying.peek()) return
    const product = this.selectedProduct
    if (!product) return showToast(tr('请选择商品'))
    this.isPaying.value = true
    const outcome = await this.payments.pay(this.method.peek(), product.id, this)
    this.isPaying.value = false
    if (outcome === 'canceled' && !this.isClosed) showToast(tr('支付已取消'))
  }
}
