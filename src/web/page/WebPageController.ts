import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { WebFrame } from '../../platform/webFrame'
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
  readonly isLoading = reactive(true)
  readonly frame = reactive<WebFrame | null>(null)
  private readonly isSilent = reactive(false)
  readonly hasBar = computed(() => this.wantsBar.value || this.isSilent.value)
  /** The pages seen, for the way back. The browser keeps none: its "back" belongs to the app. */
  private readonly seen: string[] = []

  constructor(private readonly page: Layer) {
    super()
    this.own(() => this.frame.peek()?.dispose())
    if (this.input.url) this.show(this.input.url)
    else this.isSilent.value = true
  }

  /** Follows a link in the page. */
  visit(address: string) {
    const url = readAddress(address)
    if (url && (this.input.mayLeave || url === this.input.url)) this.show(url)
  }

  goBack = () => {
    this.seen.pop()
    const before = this.seen.pop()
    if (before) this.show(before)
    else this.close()
  }

  close = () => this.page.close()

  private show(url: string) {
    this.seen.push(url)
    this.isLoading.value = true
    const isWaiting = this.latest('hello')
    this.later(SILENCE_MS, () => isWaiting() && (this.isSilent.value = true))
    if (this.frame.peek()?.goTo(url)) return
    this.frame.peek()?.dispose()
    this.frame.value = new WebFrame(url, {
      friends: ownOrigins(),
      onHello: this.greet,
      onText: (text, tell) => answerPage(this, text, callOver(tell)),
      onLoad: () => (this.isLoading.value = false),
    })
  }

  private greet = (tell: (text: string) => void) => {
    this.latest('hello')
    this.isSilent.value = false
    tellInsets(callOver(tell))
  }
}
