import { Controller } from '../../core/Controller'
import { ScreenMetrics } from '../../core/device'
import { openSeenWhile } from '../../core/upToDate'
import { Voice } from '../../media/Voice'
import { writeJson } from '../../models/json'
import type { Tell } from '../../platform/webFrame'
import { AppLoading, removeLoadingOverlay } from '../../ui/loading'
import type { Trust } from '../hosts'
import type { WebPageController } from '../page/WebPageController'
import { voiceEvents } from './voiceEvents'

const BAR_HEIGHT = 56

/** One of our web pages, from when it connects to the app until it closes. What it has started ends with it. */
export class ConnectedPage extends Controller {
  private ownVoice: Voice | null = null
  private readonly files = new Set<string>()
  private hasOverlay = false

  constructor(
    readonly web: WebPageController,
    private readonly tell: Tell,
    readonly trust: Trust,
  ) {
    super()
    this.own(this.hideLoading)
    this.tellInsets()
  }

  /** Calls a function that the page has under `window.pelmo`, if it has one. */
  call = (name: string, ...values: unknown[]) => {
    if (!this.isClosed) this.tell(writeJson([name, ...values]))
  }

  /** How much of the page the phone's own edges cover. */
  tellInsets() {
    const { topInset, bottomInset } = ScreenMetrics
    this.call('_setInsets', {
      flutterNavigationHeight: topInset + BAR_HEIGHT,
      flutterSafeAreaTop: topInset,
      flutterSafeAreaBottom: bottomInset,
    })
  }

  /** Records and plays for this page. */
  get voice(): Voice {
    this.ownVoice ??= this.own(openSeenWhile(this.web.isSeen, () => new Voice(voiceEvents(this))))
    return this.ownVoice
  }

  /** The path, if the page was given this file, or else null: a page could ask for any file of the app. */
  fileAt = (path: string) => (this.files.has(path) ? path : null)
  grant = (paths: readonly string[]) => {
    for (const path of paths) this.files.add(path)
  }

  showLoading(blockAction: boolean) {
    this.hasOverlay = true
    AppLoading.showLoading({ blockAction })
  }
  hideLoading = () => {
    if (this.hasOverlay) removeLoadingOverlay()
    this.hasOverlay = false
  }
}
