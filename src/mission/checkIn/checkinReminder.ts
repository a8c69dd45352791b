import { LocalStore } from '../../core/LocalStore'
import type { SigningModel } from '../../models/mission'
import { openDialog } from '../../ui/layers/open'
import { fetchCheckinInfo } from '../missionApi'

const load = () => import('./SigningDialog')

/** Offers the check-in at the first start of a day. `LaunchDialogQueue` goes on once the reward was seen. */
export const checkinReminder = {
  id: 'signing_dialog',

  async prepare() {
    if ((LocalStore.get('app_today_launch_times') ?? 1) > 1) return null
    const { data } = await fetchCheckinInfo()
    await load() // without its code there is no dialog to wait for
    return () => showCheckIn(data)
  },
}

async function showCheckIn(known: SigningModel | null) {
  const diamonds = await openDialog<SigningModel | null, number>('signing_dialog', load, known)
  if (diamonds === undefined) return
  const { showSigningSuccessDialog } = await import('./showSigningSuccessDialog')
  await showSigningSuccessDialog(diamonds)
}
