import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { logError } from '../../core/log'
import { computed, reactive } from '../../core/reactive'
import { openOtherApp } from '../../platform/outside'
import { permissions } from '../../platform/permissions'
import { paintStatusBar } from '../../platform/statusBar'
import { type Tell, WebFrame } from '../../platform/webFrame'
import { TAG } from '../bridge/action'
import { answerPage } from '../bridge/answerPage'
import { LivePage } from '../bridge/LivePage'
import { ownOrigins } from '../hosts'
import { readAddress, readWebInput } from './readWebInput'

/** Whoever has not spoken by then may have no way back of its own. */
const SILENCE_MS = 3000

/** A web page inside the app. Ours speaks with the app; any other one only shows. */
export class WebPageController extends Controller {
  private readonly input = readWebInput(this.page)
  readonly title = reactive(this.input.title)
  readonly wantsBar = reactive(this.input.hasBar)
  readonly state = reactive<'loading' | 'shown' | 'gone' | 'nowhere'>('loading')
  readonly frame = reactive<WebFrame | null>(null)
  private readonly isSilent = reactive(false)
  readonly hasBar = computed(
    () => this.wantsBar.value || this.isSilent.value || ['gone', 'nowhere'].includes(this.state.value),
  )
  /** The pages seen, for the way back. The browser keeps none: its "back" belongs to the app. */
  private readonly seen: string[] = []
  private live: LivePage | null = null
  private clearStatusBar = () => {}

  constructor(private readonly page: Layer) {
    super()
    this.own(() => this.frame.peek()?.dispose())
    this.own(() => this.live?.dispose())
    this.own(() => this.clearStatusBar())
    if (this.input.url) void this.show(this.input.url)
    else this.state.value = 'nowhere'
  }

  /** Follows a link in the page, or shows what a sent form has led to, in its place. */
  visit(address: string, { isAnswer = false } = {}) {
    if (address.startsWith('mailto:')) return openOtherApp(address)
    const url = readAddress(address)
    if (!url || !(this.input.mayLeave || url === this.input.url)) return
    if (isAnswer) this.seen.pop()
    void this.show(url)
  }

  goBack = () => {
    this.seen.pop()
    const before = this.seen.pop()
    if (before) void this.show(before)
    else this.close()
  }

  close = () => this.page.close()

  reload = () => {
    const url = this.seen.pop()
    if (url) void this.show(url, { isFresh: true })
  }

  /** For a page that is light at its upper edge, or dark again. */
  setStatusBarLight(isLight: boolean) {
    this.clearStatusBar()
    this.clearStatusBar = paintStatusBar(isLight ? '#ffffff' : '#10101a')
  }

  private async show(url: string, { isFresh = false } = {}) {
    this.seen.push(url)
    this.state.value = 'loading'
    const isWanted = this.latest('page')
    const devices = await grantedDevices()
    if (!isWanted()) return
    const old = this.frame.peek()
    if (!isFresh && old?.goTo(url, devices)) return this.awaitHello()
    old?.dispose()
    this.live?.dispose()
    const frame = new WebFrame(url, {
      friends: ownOrigins(),
      devices,
      onHello: this.greet,
      onLoad: (hasSpoken) => {
        this.state.value = 'shown'
        if (!hasSpoken) this.introduceStranger()
      },
      onGone: () => {
        logError(`网页资源错误: ${new URL(url).host}`, TAG) // the rest may hold a ticket
        this.live?.dispose()
        this.state.value = 'gone'
      },
    })
    this.frame.value = frame
    if (frame.isFriend) return this.awaitHello()
    this.introduceStranger()
    this.title.value = this.input.title || new URL(url).host
  }

  private awaitHello() {
    const isWaiting = this.latest('hello')
    this.later(SILENCE_MS, () => isWaiting() && (this.isSilent.value = true))
  }

  private greet = (tell: Tell) => {
    this.latest('hello')
    this.isSilent.value = false
    this.live?.dispose()
    const live = new LivePage(this, tell)
    this.live = live
    return (text: string) => void answerPage(live, text)
  }

  private introduceStranger() {
    this.latest('hello')
    this.live?.dispose()
    this.isSilent.value = true
  }
}

/** A page may use what the person lets the app use; it asks for nothing itself. */
async function grantedDevices() {
  const devices = ['camera', 'microphone'] as const
  const states = await Promise.all(devices.map((device) => permissions.status(device)))
  return devices.filter((_, at) => states[at] === 'granted')
}
