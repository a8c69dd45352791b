import { find } from '../core/services'
import { noteChanged } from '../core/upToDate'

/** What two people are to each other changes with the answer to a letter, and both get it as a message. */
export class RelationNews {
  constructor(hub = find('ImMessageHub')) {
    const cmds = ['intimacy_relation_invite_result', 'intimacy_relation_destroy_result']
    hub.register({ cmds, onNewMessage: () => noteChanged('relations') })
  }
}
