/*
 * Holds what is typed and chosen on the developer page and carries out its actions. The input
 * fields are reactive values that the actions read with `peek` and trim; most actions answer with
 * a toast. Links end in JumpManager, wrapped in the app's own scheme unless they carry a foreign
 * one. The proxy passes through LocalStore first and from there to AppRequest, so it has to be
 * saved before it is applied.
 */
import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { navigateTo } from '../../core/navigation'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import type { Environment } from '../../core/settings'
import { type AppText, tr } from '../../core/translations'
import { AppRequest } from '../../net/AppRequest'
import { writeClipboard } from '../../platform/clipboard'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showToast } from '../../ui/toast'
import { MediaToolsController } from './MediaToolsController'

/**
 * These numbers are what is stored under 'dev_business_env'; changing one would give a choice
 * saved earlier another meaning.
 */
const ENVIRONMENT_NUMBERS: Record<Environment, number> = { dev: 1, rc: 2, prod: 0 }
const SCHEME = 'pelmo://'

/** What the page for developers can do: copy data of the account, open links, choose a server and a proxy. */
export class DevToolsController extends Controller {
  readonly media = this.own(new MediaToolsController())
  readonly user = find('UserStore')
  readonly environment = reactive<Environment>('prod')
  readonly chatUid = reactive('')
  readonly h5Url = reactive(LocalStore.get('dev_h5_url') ?? '')
  readonly deepLink = reactive('')
  readonly proxyHost = reactive('')
  readonly proxyPort = reactive('')
  /** Host and port as saved; null while there is none. */
  readonly proxyAddress = reactive<string | null>(null)
  readonly isProxyOn = reactive(false)

  constructor() {
    super()
    // Without a saved proxy the fields keep their empty defaults and AppRequest is left alone.
    const proxy = savedProxy()
    if (!proxy) return
    this.proxyHost.value = proxy.host
    this.proxyPort.value = String(proxy.port)
    this.proxyAddress.value = `${proxy.host}:${proxy.port}`
    this.applyProxy(LocalStore.get('dev_proxy_switch') ?? false)
  }

  copyUid = () => copy('UID', this.user.mineInfo.peek()?.userId, '用户信息未加载')
  copyPublicId = () => copy('Public ID', this.user.mineInfo.peek()?.publicId, '用户信息未加载')
  copyPhone = () => copy(tr('手机号'), this.user.myConfig.peek()?.phoneNumber, '用户信息未加载')

  copyToken = async () => {
    const token = this.user.accessToken
    // Null and an empty token get different messages.
    if (!token) return showToast(tr(token === null ? 'Token未加载' : 'Token为空'))
    await writeClipboard(token)
    showToast(`Token${tr('已复制到剪贴板')}`)
  }

  switchEnvironment = async (chosen: Environment) => {
    const before = this.environment.peek()
    // Chosen before the question is asked, so that the radio button moves at once. Any answer but
    // true puts the former choice back and stores nothing.
    this.environment.value = chosen
    const question = { title: tr('确定切换域名'), confirmColor: 'var(--color-danger)' }
    if ((await showConfirmDialog('dev_change_domain', question)) !== true) {
      this.environment.value = before
      return
    }
    LocalStore.put('dev_business_env', ENVIRONMENT_NUMBERS[chosen])
    showToast(tr('环境切换成功'))
  }

  jumpToChat = () => {
    const uid = this.chatUid.peek().trim()
    if (!uid) return showToast(tr('请输入UID'))
    if (!/^\d+$/.test(uid)) return showToast(tr('请输入有效的UID（数字）'))
    void navigateTo('/chatDetails', { arguments: uid })
    this.chatUid.value = ''
  }

  jumpToH5 = () => {
    const typed = this.h5Url.peek().trim()
    if (!typed) return showToast(tr('请输入H5链接'))
    const url = /^https?:\/\//.test(typed) ? typed : `http://${typed}`
    LocalStore.put('dev_h5_url', url)
    // The address is encoded as one value, so its own '&' cannot end the `url` parameter:
    // `?x=1&y=2` arrives whole.
    openLink(`/web?url=${encodeURIComponent(url)}`)
  }

  jumpToDeepLink = () => {
    const typed = this.deepLink.peek().trim()
    if (!typed) return showToast(tr('请输入Deeplink'))
    // Only a text with a scheme other than the app's goes to JumpManager unchanged. A bare
    // `room?id=1` has no scheme and counts as an app link.
    const isForOthers = /^\w+:\/\//.test(typed) && !typed.startsWith(SCHEME)
    if (isForOthers) find('JumpManager').handleLink(typed)
    else openLink(encodeValues(typed.replace(SCHEME, '')))
    this.deepLink.value = ''
  }

  toggleProxy = (isOn: boolean) => {
    LocalStore.put('dev_proxy_switch', isOn)
    if (!savedProxy()) {
      this.isProxyOn.value = false
      return showToast(tr('请先保存代理配置'))
    }
    this.applyProxy(isOn)
    showToast(tr(isOn ? '代理已开启' : '代理已关闭'))
  }

  saveProxySettings = () => {
    const host = this.proxyHost.peek().trim()
    const typedPort = this.proxyPort.peek().trim()
    if (!host || !typedPort) return this.clearProxySettings()
    const port = Number(typedPort)
    // Number('8a') is NaN and fails the integer check, as does 80.5; 0 and 65536 fall outside the
    // range. The saved proxy then stays as it was.
    if (!Number.isInteger(port) || port < 1 || port > 65_535) return showToast(tr('请输入有效的端口号 (1-65535)'))
    LocalStore.put('dev_proxy_host', host)
    LocalStore.put('dev_proxy_port', port)
    this.proxyAddress.value = `${host}:${port}`
    // Saving does not turn the proxy on; one that is already on moves to the new address.
    if (this.isProxyOn.peek()) this.applyProxy(true)
    showToast(tr('代理设置已保存'))
  }

  clearProxySettings = () => {
    for (const key of ['dev_proxy_host', 'dev_proxy_port', 'dev_proxy_switch'] as const) LocalStore.delete(key)
    this.proxyHost.value = ''
    this.proxyPort.value = ''
    this.proxyAddress.value = null
    this.applyProxy(false)
    showToast(tr('代理设置已清除'))
  }

  /**
   * Reads the store and not the input fields, so unsaved typing never takes effect. Callers write
   * or delete the keys first.
   */
  private applyProxy(isOn: boolean) {
    const proxy = savedProxy()
    if (isOn && proxy) AppRequest.setProxy(proxy.host, proxy.port)
    else AppRequest.disableProxy()
    this.isProxyOn.value = isOn
  }
}

function savedProxy() {
  const host = LocalStore.get('dev_proxy_host')
  const port = LocalStore.get('dev_proxy_port')
  return host !== null && port !== null ? { host, port } : null
}

async function copy(name: string, value: string | number | null | undefined, whenMissing: AppText) {
  // An empty text and 0 count as missing too, not just null and undefined.
  if (!value) return showToast(tr(whenMissing))
  await writeClipboard(String(value))
  showToast(`${name}${tr('已复制到剪贴板')}: ${value}`)
}

/** In an app link, everything after the scheme is encoded as one text. */
const openLink = (rest: string) => find('JumpManager').handleLink(SCHEME + encodeURIComponent(rest))

/** Encodes the values of a link that was typed plainly: `room?id=1&name=a b`. */
function encodeValues(typed: string): string {
  const [path, ...query] = typed.split('?')
  if (query.length === 0) return typed
  const pairs = query.join('?').split('&')
  // Encodes from the first '=' of a pair to its end, so `note=a b` becomes `note=a%20b`. A pair
  // without '=' stays as it is. An existing '%20' becomes '%2520', and so survives one decoding as
  // typed.
  return `${path}?${pairs.map((pair) => pair.replace(/=(.*)/s, (_, value) => `=${encodeURIComponent(value)}`)).join('&')}`
}
