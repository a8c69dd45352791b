import type { RouteName } from '../core/navigation'
import { ServiceAccount } from '../models/im'

const pages: Readonly<Record<number, RouteName>> = {
  [ServiceAccount.system]: '/systemNoticeList',
  [ServiceAccount.interactions]: '/interactMessage',
  [ServiceAccount.newcomers]: '/newcomerList',
  [ServiceAccount.customerService]: '/customerService',
}

/** Where the messages of somebody stand: the accounts that speak for the app have pages of their own. */
export const messagePageOf = (peer: number): RouteName => pages[peer] ?? '/chatDetails'
