import { LocalStore } from '../core/LocalStore'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import type { ImMessage } from '../models/im'
import { Business, businessOf } from './businessOf'

declare module '../core/services' {
  interface Services {
    BagNews: BagNews
  }
}

/** Whether something new lies in the backpack. A red dot leads there until it has been opened. */
export class BagNews {
  readonly isThere = reactive(LocalStore.get('show_bag_red_dot') ?? false)

  constructor(hub = find('ImMessageHub')) {
    hub.register({ cmds: ['system_notice'], onNewMessage: this.hear })
  }

  onBagOpened = () => this.note(false)

  private hear = (message: ImMessage) => {
    if (businessOf(message).business_type === Business.newDress) this.note(true)
  }

  private note(isThere: boolean) {
    this.isThere.value = isThere
    LocalStore.put('show_bag_red_dot', isThere)
  }
}
