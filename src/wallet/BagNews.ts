/*
 * Turns system notices about a new dress into a stored flag for the account that is signed in.
 * `hear` sets it and `onBagOpened` takes it back, both through `note`, which also makes `isThere`
 * look again.
 */
import { LocalStore } from '../core/LocalStore'
import { ofAccount } from '../core/ofAccount'
import { computed, reactive } from '../core/reactive'
import { find } from '../core/services'
import { noteChanged } from '../core/upToDate'
import type { ImMessage } from '../models/im'
import { Business, businessOf } from './businessOf'

/**
 * Gives `find('BagNews')` its type. It is a declaration alone and provides no instance.
 */
declare module '../core/services' {
  interface Services {
    BagNews: BagNews
  }
}

/** Whether something new lies in the backpack. A red dot leads there until it has been opened. */
export class BagNews {
  private readonly changes = reactive(0)
  readonly isThere = computed(() => {
    // The value is not used, but reading it ties this computed to the counter that `note` raises.
    void this.changes.value
    return LocalStore.get('show_bag_red_dot', ofAccount()) ?? false
  })

  constructor(hub = find('ImMessageHub')) {
    hub.register({ cmds: ['system_notice'], onNewMessage: this.hear })
  }

  onBagOpened = () => this.note(false)

  private hear = (message: ImMessage) => {
    // `businessOf` gives an empty object for another sender, so such a message ends here as well.
    if (businessOf(message).business_type !== Business.newDress) return
    this.note(true)
    noteChanged('backpack')
  }

  private note(isThere: boolean) {
    LocalStore.put('show_bag_red_dot', isThere, ofAccount())
    this.changes.value++
  }
}
