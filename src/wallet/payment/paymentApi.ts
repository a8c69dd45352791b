import { PaymentOrder, PaymentProducts, TopupRecordModel } from '../../models/payment'
import { AppRequest } from '../../net/AppRequest'
import { fetchCursorPage } from '../../net/fetchCursorPage'

export const fetchPaymentProducts = () => AppRequest.get('/api/v1/payment/products', { as: PaymentProducts })

export const createPaymentOrder = (productId: number) =>
  AppRequest.post('/api/v1/payment/order', { data: { product_id: productId }, as: PaymentOrder, countsOnce: true })

export const fetchBalanceHistory = (after: string | null) =>
  fetchCursorPage('/api/v1/wallet/balance/history', { listKey: 'change_list', as: TopupRecordModel, after })
