/*
 * Keeps the tabs of the square and a list of moments for each, reports tab changes and opens the
 * pages for notices and for publishing. A list is made through `openOn`, under the position of its
 * tab.
 */
import { Controller } from '../../core/Controller'
import { navigateTo } from '../../core/navigation'
import { onChange } from '../../core/onChange'
import { trackEvent } from '../../core/tracking'
import { TabController } from '../../ui/tabs/TabController'
import { MomentList } from '../MomentList'

/**
 * Positions in `feeds`, counted from 0: whoever reorders the feeds has to change these as well.
 */
const RECOMMENDED = 1
const NEWEST = 2

/** The tab "广场": moments of other people, in three feeds. */
export class SquarePageController extends Controller {
  /**
   * Has to stand before `feeds`, whose initialiser already uses it.
   */
  readonly tabs = this.own(new TabController(NEWEST))
  readonly feeds = (
    [
      { label: '关注', kind: 'follow' },
      { label: '推荐', kind: 'recommend' },
      { label: '最新', kind: 'newest' },
    ] as const
  ).map(({ label, kind }, at) => ({ label, list: this.own(this.tabs.openOn(at, () => new MomentList(kind))) }))

  constructor() {
    super()
    const track = (at: number) => trackEvent('ev_square_tab_click', { click_content: this.feeds[at]!.label })
    this.own(onChange(this.tabs.index, track))
  }

  showRecommended = () => this.tabs.select(RECOMMENDED)
  openNotices = () => navigateTo('/interactMessage', { arguments: '2' })
  publish = () => navigateTo('/publishMoment', { parameters: { scene: '广场' } })
}
