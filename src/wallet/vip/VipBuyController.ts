import { refreshSelfInfo } from '../../account/ownUser'
import { Controller } from '../../core/Controller'
import { batch, reactive } from '../../core/reactive'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import type { PaymentProduct } from '../../models/payment'
import { loadable } from '../../net/loadable'
import { showToast } from '../../ui/toast'
import { findPaymentService, type PaymentService } from '../payment/PaymentService'
import { type PaymentMethodName, paymentMethodOfProduct, paymentMethodsOf } from '../payment/paymentMethods'
import { fetchChatCardEntitlements } from './vipApi'

const SUBSCRIPTION = 4
const RELOAD_MS = 1000

export const monthsOf = ({ extra }: PaymentProduct) => Number(extra?.months ?? 1)
export const isSubscription = (product: PaymentProduct | null) => product?.productType === SUBSCRIPTION

/** Chooses a membership and a payment method, and buys: for the page and the sheet. */
export class VipBuyController extends Controller {
  /** What a membership brings, and those on offer. */
  readonly card = this.own(loadable(() => fetchChatCardEntitlements(this.scene), { onKnown: () => this.keepChoice() }))
  readonly selected = reactive<PaymentProduct | null>(null)
  readonly method = reactive<PaymentMethodName>('wechat')
  readonly isAgreed = reactive(false)
  readonly isPaying = reactive(false)

  constructor(
    private scene: string,
    private payments: Pick<PaymentService, 'pay'> = findPaymentService(),
  ) {
    super()
    void this.card.load()
    this.later(0, () => trackEvent('free_chat_card_page', { enter_type: scene }))
  }

  /** The store sells no memberships. */
  get availablePaymentMethods(): readonly PaymentMethodName[] {
    return paymentMethodsOf(this.card.value?.products ?? []).filter((method) => method !== 'apple')
  }

  get products(): readonly PaymentProduct[] {
    return this.card.value?.products.filter((one) => paymentMethodOfProduct(one) === this.method.value) ?? []
  }

  /** What the person has chosen stays, if it is still on offer. */
  private keepChoice() {
    if (!this.availablePaymentMethods.includes(this.method.peek()))
      this.method.value = this.availablePaymentMethods[0] ?? 'wechat'
    const known = this.products.find(({ id }) => id === this.selected.peek()?.id)
    this.selected.value = known ?? this.products[0] ?? null
  }

  selectProduct = (product: PaymentProduct) => {
    trackEvent('free_chat_sku_click', { click_content: `${monthsOf(product)}个月` })
    this.selected.value = product
  }

  /** Keeps the chosen membership, if it can be bought by this method too. */
  setPaymentMethod = (method: PaymentMethodName) => {
    if (method === this.method.peek()) return
    const before = this.selected.peek()
    batch(() => {
      this.method.value = method
      const same = this.products.find(({ channelProductId }) => channelProductId === before?.channelProductId)
      this.selected.value = same ?? this.products[0] ?? null
    })
  }

  toggleAgreement = () => {
    this.isAgreed.value = !this.isAgreed.peek()
  }

  /** Call it in the tap's own handler: otherwise the browser blocks the payment tab. */
  buy = async () => {
    trackEvent('free_chat_button_click')
    const product = this.selected.peek()
    if (!product || this.isPaying.peek()) return
    trackEvent('free_chat_pay_page')
    this.isPaying.value = true
    const outcome = await this.payments.pay(paymentMethodOfProduct(product), product.id, this)
    this.isPaying.value = false
    if (outcome === 'paySuccess') void refreshSelfInfo()
    if (this.isClosed) return
    if (outcome === 'canceled') showToast(tr('支付已取消'))
    this.later(RELOAD_MS, this.card.load)
  }
}
