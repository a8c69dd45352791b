import { isTeenModeLocked } from '../account/teenager/teenMode'
import { logDebug, logWarning } from '../core/log'
import { isMainPageOpen } from '../core/navigation'
import { find } from '../core/services'
import { OutsideLink } from '../platform/appLinks'
import { openOutside } from '../platform/openOutside'
import { openAppLink } from './openAppLink'

const TAG = 'JumpManager'
const SCHEME = 'pelmo://'

/** Opens links: `pelmo://…` within the app, `https://…` outside. An unknown one does nothing. */
export class JumpManager {
  /** Settles once all links have opened their pages: dialogs that come up by themselves wait for it. */
  opened: Promise<unknown> = Promise.resolve()

  constructor(private openAddress: (url: string) => void = openOutside) {}

  /** Opens a link, at once or when `after` has settled. */
  handleLink(link: string | OutsideLink, after?: Promise<unknown>): Promise<void> {
    const opening = after ? after.then(() => this.open(link)) : this.open(link)
    this.opened = Promise.allSettled([this.opened, opening])
    return opening
  }

  private async open(given: string | OutsideLink) {
    const link = String(given)
    if (!link) return
    if (!find('UserStore').isLoggedIn) return logDebug(`🔗 用户未登录，不处理链接: ${link}`, TAG)
    if (isTeenModeLocked()) return logDebug(`🔗 青少年模式中，不处理链接: ${link}`, TAG)
    // Who is still registering has a login, and no main page to come back to.
    if (!isMainPageOpen()) return logDebug(`🔗 主页未打开，不处理链接: ${link}`, TAG)
    logDebug(`🔗 处理链接: ${link}`, TAG)
    if (/^https?:\/\//.test(link)) return this.openAddress(link)
    if (!link.startsWith(SCHEME)) return logWarning(`🔗 未知链接类型: ${link}`, TAG)
    try {
      await openAppLink(link.slice(SCHEME.length), { isFromOutside: given instanceof OutsideLink })
    } catch (error) {
      logWarning(`🔗 链接无法解析: ${link}, ${error}`, TAG)
    }
  }
}
