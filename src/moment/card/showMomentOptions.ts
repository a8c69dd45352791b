import { reportRoute } from '../../account/feedback/reportRoute'
import { frontPage, navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import type { MomentModel } from '../../models/moment'
import { showMoreOptionsSheet } from '../../ui/layers/showMoreOptionsSheet'
import { momentActions } from '../MomentActions'

/** To delete one's own moment, or to report another's and block its author. */
export function showMomentOptions(moment: MomentModel) {
  const actions = momentActions()
  if (moment.userId === find('UserStore').userId) {
    return showMoreOptionsSheet({ onDelete: () => actions.delete(moment) })
  }
  const page = frontPage()
  return showMoreOptionsSheet({
    onReport: () => navigateTo(reportRoute('moment', moment.id)),
    async onBlockToggle() {
      const answer = await actions.blockAuthor(moment)
      // The author's page is closed too: the person does not want to see them.
      if (answer.isSuccess && page?.path === '/personal') page.close()
      return answer
    },
  })
}
