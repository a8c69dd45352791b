import { find } from '../core/services'
import { noteChanged } from '../core/upToDate'

/** Has pages load relations again when a letter is answered: both people get a message about it. */
export class RelationNews {
  constructor(hub = find('ImMessageHub')) {
    const cmds = ['intimacy_relation_invite_result', 'intimacy_relation_destroy_result']
    hub.register({ cmds, onNewMessage: () => noteChanged('relations') })
  }
}
