/*
 * Keeps one flag per account in `LocalStore` and offers it as a computed value. A system notice
 * about a new dress sets it, and opening the bag clears it; both go through `show`.
 */
import { LocalStore } from '../core/LocalStore'
import { ofAccount } from '../core/ofAccount'
import { computed, reactive } from '../core/reactive'
import { find } from '../core/services'
import { noteChanged } from '../core/upToDate'
import type { ImMessage } from '../models/im'
import { BusinessType, systemNoticeExtra } from './systemNoticeExtra'

/** The red dot of the backpack: shown from when something new arrives until the backpack is opened. */
export class BackpackRedDot {
  private readonly changes = reactive(0)
  readonly isShown = computed(() => {
    // `show` raises this counter after a write; reading it here makes the stored flag be read
    // again.
    void this.changes.value
    return LocalStore.get('show_bag_red_dot', ofAccount()) ?? false
  })

  constructor(hub = find('ImMessageHub')) {
    hub.register({ cmds: ['system_notice'], onNewMessage: this.onMessage })
  }

  onBagOpened = () => this.show(false)

  private onMessage = (message: ImMessage) => {
    if (systemNoticeExtra(message).business_type !== BusinessType.newDress) return
    this.show(true)
    noteChanged('backpack')
  }

  private show(isShown: boolean) {
    // Stored before the counter rises, so that whoever reads again at the change finds the new
    // flag.
    LocalStore.put('show_bag_red_dot', isShown, ofAccount())
    this.changes.value++
  }
}
