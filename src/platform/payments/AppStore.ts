import { deviceSuffix } from '../device'
import { showPaymentPage } from './showPaymentPage'

export interface StorePurchase {
  /** Our server's order that was paid with it. */
  orderNo: string
  purchaseId: string
  status: 'pending' | 'purchased' | 'error' | 'canceled'
  error?: string
}

/** Purchases through the app store. */
export interface AppStore {
  /** Opens the store; false when that fails. The result goes to the listener. */
  buy(orderNo: string, signal: AbortSignal): Promise<boolean>
  /** Call once our server knows of the purchase. Until then the listener gets it again, also after a restart. */
  complete(purchase: StorePurchase): Promise<void>
  listen(hear: (purchase: StorePurchase) => void): () => void
  /** Gives the listener all purchases that are not completed: our server may have been unreachable. */
  tellAgain(): void
}

const LOOK_AGAIN_MS = 3000
const LIMIT_MS = 10_000
/** So many of this device's last orders are checked until they are completed, cancelled and failed ones too. */
const MOST_ORDERS = 50

export class BrowserAppStore implements AppStore {
  private hear: ((purchase: StorePurchase) => void) | null = null
  private readonly key = `store_orders${deviceSuffix()}`

  constructor(
    private service: string,
    private paymentPage: string,
    private name: string,
  ) {}

  listen(hear: (purchase: StorePurchase) => void) {
    this.hear = hear
    this.tellAgain()
    return () => {
      if (this.hear === hear) this.hear = null
    }
  }

  tellAgain = () => void this.tellOpen()

  async buy(orderNo: string, signal: AbortSignal) {
    this.orders = [...this.orders, orderNo].slice(-MOST_ORDERS)
    void this.sell(orderNo, signal)
    return true
  }

  async complete({ orderNo }: StorePurchase) {
    await fetch(`${this.service}/${orderNo}/complete`, { method: 'POST', signal: AbortSignal.timeout(LIMIT_MS) })
    this.orders = this.orders.filter((one) => one !== orderNo)
  }

  private async sell(orderNo: string, signal: AbortSignal) {
    const { errCode, errStr } = await showPaymentPage(this.name, `${this.paymentPage}/${orderNo}`, signal)
    const tell = (status: StorePurchase['status']) => this.hear?.({ orderNo, purchaseId: '', status, error: errStr })
    if (errCode === -1) return tell('error')
    if (errCode === -2) return tell('canceled')
    if (errCode === 1) tell('pending')
    // Repeats while there is no network. Another tab may complete the order first.
    while (this.hear && this.orders.includes(orderNo) && !(await this.tellOpen()).includes(orderNo))
      await new Promise((wake) => setTimeout(wake, LOOK_AGAIN_MS))
  }

  /** Gives the orders that were paid and are not completed yet. */
  private async tellOpen(): Promise<string[]> {
    if (this.orders.length === 0) return []
    const signal = AbortSignal.timeout(LIMIT_MS)
    const answer = await fetch(`${this.service}/${this.orders.join()}`, { signal }).catch(() => null)
    const open: { order: string; id: string }[] = answer?.ok ? await answer.json() : []
    for (const { order: orderNo, id: purchaseId } of open) this.hear?.({ orderNo, purchaseId, status: 'purchased' })
    return open.map(({ order }) => order)
  }

  private get orders(): string[] {
    return localStorage.getItem(this.key)?.split(',').filter(Boolean) ?? []
  }
  private set orders(orders: string[]) {
    localStorage.setItem(this.key, orders.join())
  }
}
