import { Controller } from '../../core/Controller'
import { batch, reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { PaymentProduct } from '../../models/payment'
import { showToast } from '../../ui/toast'
import { listenForDiamonds } from '../diamonds'
import { findPaymentService, type PaymentService, sayPaymentOutcome } from '../payment/PaymentService'
import { fetchPaymentProducts } from '../payment/paymentApi'
import { type PaymentMethodName, paymentMethodOfProduct } from '../payment/paymentMethods'

/** Choosing diamonds and who is to be paid, on the page and on the sheet. */
export class TopupController extends Controller {
  readonly state = reactive<'loading' | 'failed' | 'ready'>('loading')
  readonly products = reactive<readonly PaymentProduct[]>([])
  readonly selectedId = reactive<number | null>(null)
  readonly method = reactive<PaymentMethodName>('wechat')
  readonly isPaying = reactive(false)

  constructor(
    scene = '',
    private payments: Pick<PaymentService, 'pay'> = findPaymentService(),
  ) {
    super()
    void this.load()
    this.later(0, () => trackEvent('recharge_page', { enter_type: scene }))
  }

  get selectedProduct(): PaymentProduct | null {
    return this.products.value.find(({ id }) => id === this.selectedId.value) ?? null
  }

  load = async () => {
    this.state.value = 'loading'
    const hear = listenForDiamonds()
    const { data } = await fetchPaymentProducts()
    if (this.isClosed) return
    const first = data?.products[0]
    if (!first) {
      this.state.value = 'failed'
      return
    }
    if (data.diamondBalance !== null) hear(data.diamondBalance)
    batch(() => {
      this.products.value = data.products
      this.method.value = paymentMethodOfProduct(first)
      this.selectedId.value = first.id
      this.state.value = 'ready'
    })
  }

  select = ({ id }: PaymentProduct) => {
    this.selectedId.value = id
  }

  /** Another payer keeps the size that was chosen, where it is on offer there. */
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
    if (this.isClosed) return
    sayPaymentOutcome(outcome)
  }
}
