import { layers } from '../core/layers'
import { logDebug } from '../core/log'
import { find } from '../core/services'
import type { AppLinks } from '../platform/appLinks'

const TAG = 'AppInit'

/** Hands on each link, once the splash has gone: it takes along whatever was opened over it. */
export function listenAppLinks(door: AppLinks, splashGone: Promise<unknown>) {
  const firstPage = splashGone.then(() => layers.peek().at(-1)?.slot.ready)
  door.listen((link) => {
    logDebug(`🔗 收到App Link: ${link}`, TAG)
    void find('JumpManager').handleLink(link, firstPage)
  })
  logDebug('🔗 App Links监听器初始化成功', TAG)
}
