import { find } from '../core/services'
import { setAnalyticsUserProperties } from '../core/tracking'

/**
 * Call it before a request whose answer tells how many diamonds there are, and what it gives with that number. Older
 * news than another answer's, or than a payment's, is dropped.
 */
export function listenForDiamonds() {
  const { session, diamonds } = find('UserStore')
  const fresh = session?.round('diamonds') ?? (() => false)
  return (balance: number) => {
    if (!fresh()) return
    diamonds.value = balance
    setAnalyticsUserProperties({ current_gold: balance })
  }
}
