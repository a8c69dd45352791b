/*
 * Holds the state of the party page and carries out its actions: loading rooms, games, banners and
 * the ranking entrance, and entering rooms. The selected tab steers much of it, since `shown`
 * derives the current list from it for refreshing, entering and tracking. Games pass through the
 * play history before they are published, so playing one moves it forward. The page has to report
 * `onShown` and `onHidden`, because banners and card animations depend on `isVisible`.
 */
import { Controller } from '../../core/Controller'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import { LocalStore } from '../../core/LocalStore'
import { layers } from '../../core/layers'
import { navigateTo, preloadPage } from '../../core/navigation'
import { onChange } from '../../core/onChange'
import { retryOnceReachable } from '../../core/reachability'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { upToDate } from '../../core/upToDate'
import type { RoomGameModel } from '../../models/game'
import type { PartyModel } from '../../models/party'
import type { ApiResponse } from '../../net/ApiResponse'
import { asSinglePage } from '../../net/asSinglePage'
import { today } from '../../platform/serverClock'
import { PagedListController } from '../../ui/list/PagedListController'
import { TabController } from '../../ui/tabs/TabController'
import { showToast } from '../../ui/toast'
import { ActivityCarousel } from '../activities/ActivityCarousel'
import { findGameRoom } from '../games/findGameRoom'
import { orderGameTypesByHistory, recordGameTypeHistory } from '../games/gameHistory'
import { fetchRoomGames } from '../games/gamesApi'
import { playParameters } from '../games/playParameters'
import { fetchFollowedPartyRooms, fetchPartyRooms, fetchRoomConf, type RankEntranceModel } from '../roomApi'
import { createOwnRoomAndEnter, offerPhoneBinding } from './ownRoom'

// Numbers of tabs.
export const RECOMMENDED = 1
/**
 * These numbers are positions in `lists`; whoever reorders the lists must change them too.
 */
export const TOGETHER = 2
/** The `type` of rooms that play a game. */
const GAME_ROOMS = 1
const SOURCE = '派对-一起玩'

/** All rooms come in one answer. */
const listOf = (fetchRooms: () => Promise<ApiResponse<readonly PartyModel[]>>) =>
  new PagedListController(asSinglePage(fetchRooms), ({ roomId }) => roomId).keepUpToDate('follows')

/**
 * Used both to store the day of a visit and to compare it, so the two strings are equal only
 * within one day.
 */
const dayNow = () => formatEpochMillis(today(), 'yyyyMMdd')

/** The party tab: rooms to enter, games to play and current activities. */
export class PartyPageController extends Controller {
  /**
   * Has to stand before `lists`, whose initialiser already uses it.
   */
  readonly tabs = this.own(new TabController(RECOMMENDED))
  /**
   * `as const` keeps the labels as literal types, which `tr` and the tracking can then check. The
   * index `at` ties each list to its tab.
   */
  readonly lists = (
    [
      { label: '关注', fetch: fetchFollowedPartyRooms },
      { label: '推荐', fetch: () => fetchPartyRooms() },
      { label: '一起玩', fetch: () => fetchPartyRooms(GAME_ROOMS) },
    ] as const
  ).map(({ label, fetch }, at) => ({ label, rooms: this.own(this.tabs.openOn(at, () => listOf(fetch))) }))
  readonly isVisible = reactive(false)
  readonly banners = this.own(
    new ActivityCarousel({
      shows: 'banners',
      place: 'partyList',
      position: '派对推荐',
      type: 'banner',
      restMs: 5000,
      // Three things must hold: the page is visible, the recommended tab is selected, and no other
      // layer lies on top. `peek` asks for the present values without subscribing to them.
      isSeen: () => this.isVisible.peek() && this.tabs.index.peek() === RECOMMENDED && layers.peek().length === 1,
    }),
  )
  /** The games last played come first. Null until loaded. */
  readonly gameTypes = reactive<readonly RoomGameModel[] | null>(null)
  /** Leads to the ranking. Shows yesterday's first until the person has opened it today. */
  readonly rank = reactive<RankEntranceModel | null>(null)

  /**
   * Fields are initialised right after `super()`, so `loadRankEntrance` can be called here
   * although it is declared last. Changes of tab are tracked from here on; the first view is
   * tracked by `onShown`.
   */
  constructor() {
    super()
    preloadPage('/room')
    void this.loadRankEntrance()
    void this.loadGames()
    this.own(onChange(this.tabs.index, () => this.trackPage()))
  }

  onShown() {
    this.isVisible.value = true
    this.trackPage()
  }

  /** Rooms come and go. */
  onTappedAgain() {
    this.shown.rooms.freshen()
  }

  onHidden() {
    this.isVisible.value = false
  }

  /**
   * Uses `peek`, so that callers do not come to depend on the tab.
   */
  private get shown() {
    return this.lists[this.tabs.index.peek()]!
  }

  /** For pulling down the list that is shown. */
  refresh = async () => {
    // Banners and games are loaded without waiting: the pull ends with the rooms, and only their
    // failure shows a toast.
    if (this.shown === this.lists[RECOMMENDED]) void this.banners.load()
    if (this.shown === this.lists[TOGETHER]) void this.loadGames()
    const { isSuccess, errorMessage } = await this.shown.rooms.reloadFirstPage()
    if (!isSuccess) showToast(errorMessage)
  }

  enter = (room: PartyModel) => {
    // On the together tab a tap means playing, so the game is recorded and its parameters go
    // along. Elsewhere the room is just entered.
    if (this.shown === this.lists[TOGETHER]) this.playTogetherRoom(room)
    else find('RoomManager').enterRoom(room.roomId, '派对房列表', {}, room)
  }

  showAllGames = () => this.tabs.select(TOGETHER)

  /** Enters a room with a place in this game; if there is none, the person's own room opens with it. */
  matchGame = async ({ gameId, name }: RoomGameModel) => {
    trackEvent('party_play_game_click', { click_content: name })
    const roomId = await findGameRoom(gameId)
    if (roomId) return find('RoomManager').enterRoom(roomId, SOURCE, playParameters(gameId))
    // Two falsy answers differ here: 0 means that no room has a place and leads on to the own
    // room, anything else ends the search without a change.
    if (roomId !== 0) return // the person went back
    // Only a loaded configuration with an empty number stops here; while there is none, the
    // comparison is with undefined and the way goes on.
    if (find('UserStore').myConfig.peek()?.phoneNumber === '') return void offerPhoneBinding()
    await createOwnRoomAndEnter(gameId)
    this.sortGames()
  }

  /**
   * Recording must come before sorting, which reads the history.
   */
  private playTogetherRoom(room: PartyModel) {
    const { roomId, gameId } = room
    recordGameTypeHistory(gameId)
    this.sortGames()
    find('RoomManager').enterRoom(roomId, SOURCE, playParameters(gameId), room)
  }

  private sortGames() {
    this.gameTypes.value = orderGameTypesByHistory(this.gameTypes.peek() ?? [])
  }

  /**
   * A failed load keeps the games already there, or publishes an empty list if there are none, so
   * the waiting tiles go away either way. It then tries again once the network is reachable.
   * `fresh` is taken before the request and asked after it, so that an overtaken load does not
   * overwrite a newer one.
   */
  private async loadGames() {
    const fresh = this.latest('games')
    const { data } = await fetchRoomGames()
    if (!data) this.own(retryOnceReachable(() => this.loadGames()))
    if (fresh()) this.gameTypes.value = orderGameTypesByHistory(data ?? this.gameTypes.peek() ?? [])
  }

  openSearch = () => {
    trackEvent('search_click', { enter_type: '派对页面' })
    void navigateTo('/search')
  }

  openRank = () => {
    const { value: rank } = this.rank
    if (!rank) return
    // The day is stored as well as the avatar emptied: the signal changes the entrance now, the
    // stored day keeps it so when the entrance is loaded again today.
    LocalStore.put('click_party_main_rank_last_date', dayNow())
    this.rank.value = rank.with({ yesterdayTop1Avatar: '' })
    void navigateTo('/web', { arguments: { url: rank.linkUrl, show_app_nav_bar: false } })
  }

  private trackPage = () => trackEvent('party_page', { subpage_name: this.shown.label })

  /** Each day has another winner. */
  private readonly loadRankEntrance = this.own(
    upToDate(fetchRoomConf, {
      show: ({ data }) => {
        // Without data the previous entrance stays.
        if (!data) return
        // A day stored yesterday no longer equals today's, so the new winner's face is shown
        // again.
        const hasLooked = LocalStore.get('click_party_main_rank_last_date') === dayNow()
        this.rank.value = hasLooked ? data.with({ yesterdayTop1Avatar: '' }) : data
      },
      isDaily: true,
    }),
  )
}
