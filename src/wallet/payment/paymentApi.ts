/*
 * Holds the requests behind buying diamonds and reading the balance history. An order starts from
 * a product's id, and the order number it yields is what a store purchase is later reported under.
 */
import { PaymentOrder, PaymentProducts, TopupRecordModel } from '../../models/payment'
import { AppRequest } from '../../net/AppRequest'
import { fetchCursorPage } from '../../net/fetchCursorPage'

/**
 * The answer tells the balance beside the packages: `loadProducts` passes it on to
 * `takeDiamondBalance`.
 */
export const fetchPaymentProducts = () => AppRequest.get('/api/v1/payment/products', { as: PaymentProducts })

export const createPaymentOrder = (productId: number) =>
  AppRequest.post('/api/v1/payment/order', {
    data: { product_id: productId },
    as: PaymentOrder,
    countsOnce: true,
  })

/** Tells the server that the store has sold what was ordered. */
export const finishStoreOrder = (purchaseId: string, orderNo: string) =>
  AppRequest.post('/api/v1/payment/order/apple/finish', {
    data: { app_account_token: orderNo, transaction_id: purchaseId, original_transaction_id: purchaseId },
    countsOnce: true,
    hasOwnNumber: true,
  })

/**
 * The paged list of the record page takes this function as it is, so `after` must stay its only
 * required parameter.
 */
export const fetchBalanceHistory = (after: string | null) =>
  fetchCursorPage('/api/v1/wallet/balance/history', { listKey: 'change_list', as: TopupRecordModel, after })
