import { Controller } from '../../core/Controller'
import { cachedPerLogin } from '../../core/cachedPerLogin'
import { navigateTo } from '../../core/navigation'
import { OneShot } from '../../core/OneShot'
import { computed, effect, reactive } from '../../core/reactive'
import { find, findOrNull } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { AppText } from '../../core/translations'
import { currentVisibility, openSeenWhile } from '../../core/upToDate'
import type { UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import type { CursorPage } from '../../net/fetchCursorPage'
import { leaveToMain } from '../../ui/layers/leaveToMain'
import { PagedListController } from '../../ui/list/PagedListController'
import { openPerson } from '../../ui/people/openPerson'
import { TabController } from '../../ui/tabs/TabController'
import { fetchFollowers, fetchFollowing, fetchFriends } from '../relationApi'

/** The address book: friends, people the person follows, and their followers. */
export class FollowFansListController extends Controller {
  /** Null until it is known which list opens first: the first that is not empty. */
  readonly tabs = reactive<TabController | null>(null)
  private readonly isSeen = currentVisibility()
  readonly lists = [
    () => new PeopleList('好友', fetchFriends, '还没有好友呢～', '•͈ᴗ⁃͈ 暂时没有更多好友了 •͈ᴗ⁃͈'),
    () => new PeopleList('关注', fetchFollowing, '还没有关注任何人呢～', '•͈ᴗ⁃͈ 暂时没有更多关注了 •͈ᴗ⁃͈'),
    () => new PeopleList('粉丝', fetchFollowers, '还没有粉丝呢～', '•͈ᴗ⁃͈ 暂时没有更多粉丝了 •͈ᴗ⁃͈'),
  ].map((open, at) => {
    const isSeen = computed(() => this.isSeen.value && this.tabs.value?.index.value === at)
    return this.own(openSeenWhile(isSeen, open))
  })

  constructor() {
    super()
    void this.open()
  }

  private async open() {
    const loads = this.lists.map((list) => list.open())
    let first = 0
    for (const [at, load] of loads.entries()) {
      // Do not wait for the lists behind the first that is not empty.
      if (load) await load
      if (this.isClosed) return
      if (this.lists[at]!.loadedItems.peek().length === 0) continue
      first = at
      break
    }
    const tabs = this.own(new TabController(first))
    this.tabs.value = tabs
    void this.leaveEmptyList(tabs)
    this.own(effect(() => trackEvent('fans_followers_page', { subpage_name: this.lists[tabs.index.value]!.label })))
  }

  /** The list that was last loaded may have emptied since: then the first one that holds anybody opens after all. */
  private async leaveEmptyList(tabs: TabController) {
    const at = tabs.index.peek()
    await this.lists[at]!.renewed.done
    const isEmpty = (list: PeopleList) => list.loadedItems.peek().length === 0
    const next = this.lists.findIndex((list) => !isEmpty(list))
    if (!this.isClosed && next >= 0 && tabs.index.peek() === at && isEmpty(this.lists[at]!)) tabs.select(next)
  }

  /** Enters the voice room that they are in, or opens their page. */
  visit = ({ userId, roomId }: UserInfoModel) =>
    roomId ? find('RoomManager').enterRoom(roomId, SCENE) : openPerson(userId, SCENE)

  chat = (user: UserInfoModel) =>
    navigateTo('/chatDetails', { arguments: user, parameters: { scene: '关注粉丝列表点击' } })

  publishMoment = () => navigateTo('/publishMoment', { parameters: { scene: SCENE } })

  flyBalloon = async () => {
    if (await leaveToMain()) findOrNull('MainPage')?.selectTab('home', SCENE, 'send_balloon')
  }
}

const SCENE = '通讯录'

type People = CursorPage<UserInfoModel>

/** The first page of each list as it was last loaded: it shows at once, while it is loaded again. */
const seenPeople = cachedPerLogin((_label: string) => ({ first: null as People | null }))

class PeopleList extends PagedListController<UserInfoModel> {
  private readonly seen = seenPeople(this.label)

  constructor(
    readonly label: AppText,
    ask: (after: string | null) => Promise<ApiResponse<People>>,
    readonly empty: AppText,
    readonly endText: AppText,
  ) {
    super(
      async (after) => {
        const answer = await ask(after)
        if (after === null && answer.data) this.seen.first = answer.data
        return answer
      },
      ({ userId }) => userId,
    )
    this.keepUpToDate('follows', 'blocks')
  }

  /** Shows the list as it was last loaded, and returns null; without one, returns the promise of loading it. */
  open(): Promise<unknown> | null {
    if (!this.seen.first?.items.length) return this.loadMore()
    this.replacePages(this.seen.first)
    this.later(0, () => void this.renew().then(this.renewed.complete))
    return null
  }

  /** Settles once a list that was shown as it was last loaded is up to date. */
  readonly renewed = new OneShot<unknown>()
}
