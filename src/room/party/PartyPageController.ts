import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { navigateTo } from '../../core/navigation'
import { effect, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { PartyModel } from '../../models/party'
import type { ApiResponse } from '../../net/ApiResponse'
import { PagedListController } from '../../ui/list/PagedListController'
import { TabController } from '../../ui/tabs/TabController'
import { fetchFollowedPartyRooms, fetchPartyRooms, fetchRoomConf, type RankEntranceModel } from '../roomApi'

const RECOMMENDED = 1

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
  /** Where the rank is, with the face of yesterday's first until one has looked today. */
  readonly rank = reactive<RankEntranceModel | null>(null)

  constructor() {
    super()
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
    const { rooms } = this.lists[this.tabs.index.peek()]!
    if (rooms.end.peek().at === 'over') void rooms.reloadFirstPage()
  }

  onHidden() {
    this.isVisible.value = false
  }

  enter = ({ roomId }: PartyModel) => find('RoomManager').enterRoom(roomId, '派对房列表')

  openRank = () => {
    const { value: rank } = this.rank
    if (!rank) return
    LocalStore.put('click_party_main_rank_last_date', today())
    this.rank.value = rank.with({ yesterdayTop1Avatar: '' })
    void navigateTo('/web', { arguments: { url: rank.linkUrl, show_app_nav_bar: false } })
  }

  private trackPage = () => trackEvent('party_page', { subpage_name: this.lists[this.tabs.index.peek()]!.label })

  private async loadRankEntrance() {
    const { data } = await fetchRoomConf()
    if (!data || this.isClosed) return
    const hasLooked = LocalStore.get('click_party_main_rank_last_date') === today()
    this.rank.value = hasLooked ? data.with({ yesterdayTop1Avatar: '' }) : data
  }
}
