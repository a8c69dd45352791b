import { tr } from '../core/translations'
import { showToast } from '../ui/toast'

/**
 * Call it right before somebody pays: another phone or tab of theirs may have used up what was free. `ask` brings the
 * price of this moment, and shows it; null: it can't be told. False: it is higher than what the person has seen.
 */
export async function isPriceSeen(seen: number, ask: () => Promise<number | null>): Promise<boolean> {
  const price = await ask()
  if (price !== null && price > seen) showToast(tr('价格变了，请确认后再点一次'))
  return price !== null && price <= seen
}
