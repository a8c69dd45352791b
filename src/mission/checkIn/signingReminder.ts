import { LocalStore } from '../../core/LocalStore'
import type { SigningModel } from '../../models/mission'
import { openDialog } from '../../ui/layers/open'
import { fetchCheckinInfo } from '../missionApi'

const load = () => import('./SigningDialog')

/** The first start of a day greets with the check-in week; the next greeting waits until its reward was seen. */
export const signingReminder = {
  id: 'signing_dialog',

  async prepare() {
    if ((LocalStore.get('app_today_launch_times') ?? 1) > 1) return null
    const { data } = await fetchCheckinInfo()
    await load() // a greeting that cannot be brought is none
    return () => greet(data)
  },
}

async function greet(known: SigningModel | null) {
  const diamonds = await openDialog<SigningModel | null, number>('signing_dialog', load, known)
  if (diamonds === undefined) return
  const { showSigningSuccessDialog } = await import('./showSigningSuccessDialog')
  await showSigningSuccessDialog(diamonds)
}
