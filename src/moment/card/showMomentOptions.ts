import { reportRoute } from '../../account/feedback/reportRoute'
import { frontPage, navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import type { MomentModel } from '../../models/moment'
import { showMoreOptionsSheet } from '../../ui/layers/showMoreOptionsSheet'
import { momentActions } from '../MomentActions'

/** What can be done with a moment: with one's own, and with another's. */
export function showMomentOptions(moment: MomentModel) {
  const actions = momentActions()
  if (moment.userId === find('UserStore').userId) {
    return showMoreOptionsSheet({ onDelete: () => actions.delete(moment) })
  }
  const page = frontPage()
  return showMoreOptionsSheet({
    onReport: () => navigateTo(reportRoute('moment', moment.id)),
    async onBlockToggle() {
      const isDone = await actions.blockAuthor(moment)
      // Their own page has nothing left to tell.
      if (isDone && page?.path === '/personal') page.close()
      return isDone
    },
  })
}
