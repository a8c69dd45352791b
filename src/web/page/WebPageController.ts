import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { openOtherApp } from '../../platform/outside'
import { type Tell, WebFrame } from '../../platform/webFrame'
import { answerPage } from '../bridge/answerPage'
import { ownOrigins } from '../hosts'
import { callOver, tellInsets } from './callPage'
import { readAddress, readWebInput } from './readWebInput'

/** Whoever has not spoken by then may have no way back of its own. */
const SILENCE_MS = 3000

/** A web page inside the app. Ours speaks with the app; any other one only shows. */
export class WebPageController extends Controller {
  private readonly input = readWebInput(this.page)
  readonly title = reactive(this.input.title)
  readonly wantsBar = reactive(this.input.hasBar)
  readonly state = reactive<'loading' | 'shown' | 'gone'>('loading')
  readonly frame = reactive<WebFrame | null>(null)
  private readonly isSilent = reactive(false)
  readonly hasBar = computed(() => this.wantsBar.value || this.isSilent.value || this.state.value === 'gone')
  /** The pages seen, for the way back. The browser keeps none: its "back" belongs to the app. */
  private readonly seen: string[] = []

  constructor(private readonly page: Layer) {
    super()
    this.own(() => this.frame.peek()?.dispose())
    if (this.input.url) this.show(this.input.url)
    else this.isSilent.value = true
  }

  /** Follows a link in the page, or shows what a sent form has led to, in its place. */
  visit(address: string, { isAnswer = false } = {}) {
    if (address.startsWith('mailto:')) return openOtherApp(address)
    const url = readAddress(address)
    if (!url || !(this.input.mayLeave || url === this.input.url)) return
    if (isAnswer) this.seen.pop()
    this.show(url)
  }

  goBack = () => {
    this.seen.pop()
    const before = this.seen.pop()
    if (before) this.show(before)
    else this.close()
  }

  close = () => this.page.close()

  reload = () => {
    const url = this.seen.pop()
    if (url) this.show(url, { isFresh: true })
  }

  private show(url: string, { isFresh = false } = {}) {
    this.seen.push(url)
    this.state.value = 'loading'
    const old = this.frame.peek()
    if (!isFresh && old?.goTo(url)) return this.awaitHello()
    old?.dispose()
    const frame = new WebFrame(url, {
      friends: ownOrigins(),
      onHello: this.greet,
      onText: (text, tell) => answerPage(this, text, callOver(tell)),
      onLoad: (hasSpoken) => {
        this.state.value = 'shown'
        if (!hasSpoken) this.isSilent.value = true
      },
      onGone: () => (this.state.value = 'gone'),
    })
    this.frame.value = frame
    if (frame.isFriend) this.awaitHello()
    else this.introduceStranger(url)
  }

  private awaitHello() {
    const isWaiting = this.latest('hello')
    this.later(SILENCE_MS, () => isWaiting() && (this.isSilent.value = true))
  }

  private greet = (tell: Tell) => {
    this.latest('hello')
    this.isSilent.value = false
    tellInsets(callOver(tell))
  }

  private introduceStranger(url: string) {
    this.latest('hello')
    this.isSilent.value = true
    this.title.value = this.input.title || new URL(url).host
  }
}
