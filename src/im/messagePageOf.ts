import type { RouteName } from '../core/navigation'
import { ServiceAccount } from '../models/im'

const pages: Readonly<Record<number, RouteName>> = {
  [ServiceAccount.system]: '/systemNoticeList',
  [ServiceAccount.interactions]: '/interactMessage',
  [ServiceAccount.newcomers]: '/newcomerList',
  [ServiceAccount.customerService]: '/customerService',
}

/** The page that shows the messages with somebody. The app's own accounts (`ServiceAccount`) have special ones. */
export const messagePageOf = (peer: number): RouteName => pages[peer] ?? '/chatDetails'
