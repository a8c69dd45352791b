import { LocalStore } from '../core/LocalStore'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import type { ImMessageListener } from '../im/ImMessageHub'
import { isObject } from '../models/kinds'

declare module '../core/services' {
  interface Services {
    BagNews: BagNews
  }
}

const CMD = 'system_notice'
const NEW_DRESS = 3

/** Whether something new lies in the backpack. A red dot leads there until it has been opened. */
export class BagNews implements ImMessageListener {
  readonly isThere = reactive(LocalStore.get('show_bag_red_dot') ?? false)
  readonly cmds = [CMD]

  constructor(hub = find('ImMessageHub')) {
    hub.register(this)
  }

  onNewMessage: ImMessageListener['onNewMessage'] = (_, payload, cmd) => {
    if (cmd !== CMD || !isObject(payload?.data)) return
    const { extra } = payload.data
    if (isObject(extra) && extra.business_type === NEW_DRESS) this.note(true)
  }

  onBagOpened = () => this.note(false)

  private note(isThere: boolean) {
    this.isThere.value = isThere
    LocalStore.put('show_bag_red_dot', isThere)
  }
}
