import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { layers } from '../../core/layers'
import { navigateTo, preparePage } from '../../core/navigation'
import { effect, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { PartyModel } from '../../models/party'
import type { ApiResponse } from '../../net/ApiResponse'
import { PagedListController } from '../../ui/list/PagedListController'
import { TabController } from '../../ui/tabs/TabController'
import { showToast } from '../../ui/toast'
import { ActivityRing } from '../activities/ActivityRing'
import { fetchFollowedPartyRooms, fetchPartyRooms, fetchRoomConf, type RankEntranceModel } from '../roomApi'

export const RECOMMENDED = 1

/** All rooms come in one answer. */
const listOf = (fetchRooms: () => Promise<ApiResponse<readonly PartyModel[]>>) =>
  new PagedListController<PartyModel>(async () => (await fetchRooms()).map((items) => ({ items, next: null })))

const today = () => new Date().toLocaleDateString('sv').replaceAll('-', '')

/** Where people find a room. */
export class PartyPageController extends Controller {
  readonly lists = [
    { label: '关注', rooms: this.own(listOf(fetchFollowedPartyRooms)) },
    { label: '推荐', rooms: this.own(listOf(fetchPartyRooms)) },
  ] as const
  readonly tabs = this.own(new TabController(RECOMMENDED))
  readonly isVisible = reactive(false)
  readonly banners = this.own(
    new ActivityRing({
      shows: 'banners',
      place: 'partyList',
      position: '派对推荐',
      type: 'banner',
      restMs: 5000,
      isSeen: () => this.isVisible.peek() && this.tabs.index.peek() === RECOMMENDED && layers.peek().length === 1,
    }),
  )
  /** Where the rank is, with the face of yesterday's first until one has looked today. */
  readonly rank = reactive<RankEntranceModel | null>(null)

  constructor() {
    super()
    preparePage('/room')
    void this.loadRankEntrance()
    let before = this.tabs.index.peek()
    this.own(
      effect(() => {
        const index = this.tabs.index.value
        if (index !== before) this.trackPage()
        before = index
      }),
    )
  }

  /** Also when its tab is tapped again: rooms come and go. */
  onShown() {
    this.isVisible.value = true
    this.trackPage()
    const { rooms } = this.shown
    if (rooms.end.peek().at === 'over') void rooms.reloadFirstPage()
  }

  onHidden() {
    this.isVisible.value = false
  }

  private get shown() {
    return this.lists[this.tabs.index.peek()]!
  }

  /** For who pulls the rooms in view down. */
  refresh = async () => {
    if (this.shown === this.lists[RECOMMENDED]) void this.banners.load()
    const { failure } = await this.shown.rooms.reloadFirstPage()
    if (failure) showToast(failure.message)
  }

  enter = ({ roomId }: PartyModel) => find('RoomManager').enterRoom(roomId, '派对房列表')

  openSearch = () => {
    trackEvent('search_click', { enter_type: '派对页面' })
    void navigateTo('/search')
  }

  openRank = () => {
    const { value: rank } = this.rank
    if (!rank) return
    LocalStore.put('click_party_main_rank_last_date', today())
    this.rank.value = rank.with({ yesterdayTop1Avatar: '' })
    void navigateTo('/web', { arguments: { url: rank.linkUrl, show_app_nav_bar: false } })
  }

  private trackPage = () => trackEvent('party_page', { subpage_name: this.shown.label })

  private async loadRankEntrance() {
    const { data } = await fetchRoomConf()
    if (!data || this.isClosed) return
    const hasLooked = LocalStore.get('click_party_main_rank_last_date') === today()
    this.rank.value = hasLooked ? data.with({ yesterdayTop1Avatar: '' }) : data
  }
}
