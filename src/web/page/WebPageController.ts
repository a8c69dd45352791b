import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { logError } from '../../core/log'
import { computed, reactive } from '../../core/reactive'
import { openOtherApp, openOutside } from '../../platform/openOutside'
import { permissions } from '../../platform/permissions'
import { paintStatusBar } from '../../platform/statusBar'
import { type Tell, WebFrame } from '../../platform/webFrame'
import { TAG } from '../bridge/action'
import { ConnectedPage } from '../bridge/ConnectedPage'
import { handlePageMessage } from '../bridge/handlePageMessage'
import { type Trust, trustIn } from '../hosts'
import { readAddress, readWebInput } from './readWebInput'

/** A page that has not connected by then gets the app's bar: it may have no back button of its own. */
const HANDSHAKE_TIMEOUT_MS = 3000

/** A web page inside the app. Our own pages connect to the app; all others are only shown. */
export class WebPageController extends Controller {
  private readonly input = readWebInput(this.page)
  readonly isSeen = this.page.isSeen
  readonly title = reactive(this.input.title)
  readonly wantsBar = reactive(this.input.hasBar)
  readonly state = reactive<'loading' | 'shown' | 'failed' | 'noAddress' | 'leadsAway'>('loading')
  readonly frame = reactive<WebFrame | null>(null)
  /** The host of a page that isn't ours: it stands in place of a title, which could say anything. */
  readonly foreignHost = reactive<string | null>(null)
  private readonly isSilent = reactive(false)
  readonly hasBar = computed(
    () =>
      this.wantsBar.value ||
      this.isSilent.value ||
      this.foreignHost.value !== null ||
      ['failed', 'noAddress'].includes(this.state.value),
  )
  /** The addresses shown, the current one last. The browser's history is not used: its "back" belongs to the app. */
  private readonly history: string[] = []
  private connected: ConnectedPage | null = null
  private clearStatusBar = () => {}

  constructor(private readonly page: Layer) {
    super()
    this.own(() => this.frame.peek()?.dispose())
    this.own(() => this.connected?.dispose())
    this.own(() => this.clearStatusBar())
    if (this.input.url) void this.show(this.input.url)
    else this.state.value = 'noAddress'
  }

  /** Opens a link of the page. `isAnswer`: it is the answer to a form, which it replaces in the history. */
  visit(address: string, { isAnswer = false } = {}) {
    if (address.startsWith('mailto:')) return openOtherApp(address)
    const url = readAddress(address)
    if (!url || !(this.input.mayLeave || url === this.input.url)) return
    if (isAnswer) this.history.pop()
    void this.show(url)
  }

  goBack = () => {
    this.history.pop()
    const before = this.history.pop()
    if (before) void this.show(before)
    else this.close()
  }

  close = () => this.page.close()

  reload = () => {
    const url = this.history.pop()
    if (url) void this.show(url, { isFresh: true })
  }

  /** There the address can be seen, wherever the page leads. */
  openInBrowser = () => openOutside(this.history.at(-1)!)

  /** Colours the phone's status bar to fit the page. */
  setStatusBarLight(isLight: boolean) {
    this.clearStatusBar()
    this.clearStatusBar = paintStatusBar(isLight ? '#ffffff' : '#10101a')
  }

  private async show(url: string, { isFresh = false } = {}) {
    this.history.push(url)
    this.state.value = 'loading'
    const trust = trustIn(url)
    const { origin, host } = new URL(url)
    // On a phone that opens a developer's machine by its address, our pages have no host of their own.
    this.foreignHost.value = trust || origin === location.origin ? null : host
    const isWanted = this.latest('page')
    const devices = trust === 'all' ? await grantedDevices() : []
    if (!isWanted()) return
    const old = this.frame.peek()
    if (!isFresh && trust && old?.goTo(url, devices)) return this.awaitHandshake()
    old?.dispose()
    this.connected?.dispose()
    const frame = new WebFrame(url, {
      isTrusted: trust !== null,
      devices,
      onHandshake: (tell) => this.onHandshake(tell, trust),
      onLoad: (hasSpoken) => {
        if (this.state.peek() !== 'leadsAway') this.state.value = 'shown'
        if (!hasSpoken) this.disconnectPage()
      },
      onGone: () => {
        logError(`网页资源错误: ${new URL(url).host}`, TAG) // the rest may hold a ticket
        this.connected?.dispose()
        this.state.value = 'failed'
      },
      onLeadsAway: () => {
        this.state.value = 'leadsAway'
      },
    })
    this.frame.value = frame
    if (trust) return this.awaitHandshake()
    this.disconnectPage()
    this.title.value ||= host
  }

  private awaitHandshake() {
    const isWaiting = this.latest('handshake')
    this.later(HANDSHAKE_TIMEOUT_MS, () => isWaiting() && (this.isSilent.value = true))
  }

  private onHandshake = (tell: Tell, trust: Trust) => {
    this.latest('handshake')
    this.isSilent.value = false
    this.connected?.dispose()
    const connected = new ConnectedPage(this, tell, trust)
    this.connected = connected
    return (text: string) => void handlePageMessage(connected, text)
  }

  private disconnectPage() {
    this.latest('handshake')
    this.connected?.dispose()
    this.isSilent.value = true
  }
}

/** The devices that our pages may use: those that the app has permission for. */
async function grantedDevices() {
  const devices = ['camera', 'microphone'] as const
  const states = await Promise.all(devices.map((device) => permissions.status(device)))
  return devices.filter((_, at) => states[at] === 'granted')
}
