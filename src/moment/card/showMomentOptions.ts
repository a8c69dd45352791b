import { reportRoute } from '../../account/letters/reportRoute'
import { navigateTo } from '../../core/navigation'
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
  return showMoreOptionsSheet({
    onReport: () => navigateTo(reportRoute('moment', moment.id)),
    onBlockToggle: () => actions.blockAuthor(moment),
  })
}
