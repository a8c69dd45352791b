import { randomUUID } from 'node:crypto'
import { text } from '../../src/models/Model'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { deliver } from './orders'

// The app store. It tells the app of purchases, and the server whether they are genuine.

declare module '../World' {
  interface World {
    /** Purchases in the app store, by the number of their order. One is open until the app has confirmed it. */
    storePurchases: Table<{ id: string; isOpen: boolean }, string>
  }
}

/** Call when somebody has paid an order in the app store. */
export const noteStorePurchase = (world: World, order: string) =>
  world.step(() => {
    if (!world.storePurchases.has(order)) world.storePurchases.put(order, { id: randomUUID(), isOpen: true })
  })

export const appStore: CloudModule = {
  tables: ['storePurchases'],

  serve(api, world) {
    const asked = { app_account_token: text, transaction_id: text, original_transaction_id: text }
    api.post('/v1/payment/order/apple/finish', asked, (_, { appAccountToken: order, transactionId }) => {
      if (!transactionId || world.storePurchases.get(order)?.id !== transactionId) return refuse('购买凭证无效')
      // Delivers to whoever ordered it, also when somebody else is signed in by now.
      deliver(world, order)
      return answer()
    })
  },

  serveSite(site, world) {
    // The app names the orders that were paid on its device: nobody else knows their numbers.
    site.get('/outside/store/:orders', (c) =>
      c.json(
        c.req
          .param('orders')
          .split(',')
          .map((order) => ({ order, ...world.storePurchases.get(order) }))
          .filter(({ isOpen }) => isOpen),
      ),
    )
    site.post('/outside/store/:order/complete', (c) => {
      const order = c.req.param('order')
      if (world.storePurchases.has(order)) world.step(() => void world.storePurchases.change(order, { isOpen: false }))
      return c.body(null, 204)
    })
  },
}
