import { randomUUID } from 'node:crypto'
import { text } from '../../src/models/Model'
import { answer, refuse, type Subject } from '../server/http'
import type { Table } from '../store/Table'
import type { World } from '../World'
import { deliver } from './orders'

declare module '../World' {
  interface World {
    /** What a store has sold, by the order that each purchase carries. It stays open until the app has done with it. */
    storePurchases: Table<{ id: string; isOpen: boolean }, string>
  }
}

/** Somebody has paid at the store. */
export const noteStorePurchase = (world: World, order: string) =>
  world.step(() => {
    if (!world.storePurchases.has(order)) world.storePurchases.put(order, { id: randomUUID(), isOpen: true })
  })

/** The store that a copy of the app came through. It tells the app of purchases, and the server whether they are true. */
export const store: Subject = {
  tables: ['storePurchases'],

  serve(api, world) {
    const asked = { app_account_token: text, transaction_id: text, original_transaction_id: text }
    api.post('/v1/payment/order/apple/finish', asked, (_, { appAccountToken: order, transactionId }) => {
      if (!transactionId || world.storePurchases.get(order)?.id !== transactionId) return refuse('购买凭证无效')
      // To whoever ordered it, also when somebody else has signed in meanwhile.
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
