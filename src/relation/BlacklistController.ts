/*
 * Keeps the paged list of blocked users and lifts a block once the person has confirmed it.
 * `unblock` takes the user off the list after the request has succeeded, so a failure leaves the
 * row in place.
 */
import { Controller } from '../core/Controller'
import { tr } from '../core/translations'
import { showConfirmDialog } from '../ui/layers/showConfirmDialog'
import { PagedListController } from '../ui/list/PagedListController'
import { runAction } from '../ui/runAction'
import { fetchBlacklist, setUserBlocked } from './relationApi'

/** The people whom the person has blocked. */
export class BlacklistController extends Controller {
  readonly users = this.own(new PagedListController(fetchBlacklist, ({ userId }) => userId).keepUpToDate('blocks'))

  unblock = async (userId: number) => {
    const isSure = await showConfirmDialog('black_list_remove_alert', {
      title: tr('你原谅Ta啦？'),
      confirmText: tr('原谅Ta'),
      cancelText: tr('还没有'),
    })
    // False after a refusal, undefined when the dialog closes without an answer: both keep the
    // block.
    if (!isSure) return
    if (await runAction(this, () => setUserBlocked(userId, false), '请求失败'))
      this.users.removeWhere((user) => user.userId === userId)
  }
}
