import { layers } from '../core/layers'
import { logDebug } from '../core/log'
import { find } from '../core/services'
import type { AppLinks } from '../platform/appLinks'

const TAG = 'AppInit'

/** Opens the links that the app is called with. Not before the splash has closed: it closes what was opened over it. */
export function listenAppLinks(appLinks: AppLinks, splashGone: Promise<unknown>) {
  const firstPage = splashGone.then(() => layers.peek().at(-1)?.slot.ready)
  appLinks.listen((link) => {
    logDebug(`🔗 收到App Link: ${link}`, TAG)
    void find('JumpManager').handleLink(link, firstPage)
  })
  logDebug('🔗 App Links监听器初始化成功', TAG)
}
