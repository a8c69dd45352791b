import { deviceSuffix } from '../device'
import { showPayer } from './showPayer'

export interface StorePurchase {
  /** The order that it was bought for: the store hands it back. */
  orderNo: string
  purchaseId: string
  status: 'pending' | 'purchased' | 'error' | 'canceled'
  error?: string
}

/** Purchases at the store that this copy of the app came through. */
export interface Store {
  /** Opens the store. How it ends, the listener hears; false: it could not be opened. */
  buy(orderNo: string, signal: AbortSignal): Promise<boolean>
  /** What is not completed is told again, also after a restart. */
  complete(purchase: StorePurchase): Promise<void>
  listen(hear: (purchase: StorePurchase) => void): () => void
  /** Tells of it once more: the server may have been out of reach. */
  tellAgain(): void
}

const LOOK_AGAIN_MS = 3000
/** The last ones of this device are asked for until they are completed: also those that were left, or seemed to fail. */
const MOST_ORDERS = 50

export class BrowserStore implements Store {
  private hear: ((purchase: StorePurchase) => void) | null = null
  private readonly key = `store_orders${deviceSuffix()}`

  constructor(
    private service: string,
    private payer: string,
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
    await fetch(`${this.service}/${orderNo}/complete`, { method: 'POST' })
    this.orders = this.orders.filter((one) => one !== orderNo)
  }

  private async sell(orderNo: string, signal: AbortSignal) {
    const { errCode, errStr } = await showPayer('应用商店', `${this.payer}/${orderNo}`, signal)
    const tell = (status: StorePurchase['status']) => this.hear?.({ orderNo, purchaseId: '', status, error: errStr })
    if (errCode === -1) return tell('error')
    if (errCode === -2) {
      tell('canceled')
      return this.tellOpen() // who left may have paid before
    }
    if (errCode === 1) tell('pending')
    // Without a network the store can't tell of it yet; another tab may have heard of it first.
    while (this.hear && this.orders.includes(orderNo) && !(await this.tellOpen()).includes(orderNo))
      await new Promise((wake) => setTimeout(wake, LOOK_AGAIN_MS))
  }

  /** Gives the orders that were paid and are not completed yet. */
  private async tellOpen(): Promise<string[]> {
    if (this.orders.length === 0) return []
    const answer = await fetch(`${this.service}/${this.orders.join()}`).catch(() => null)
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
