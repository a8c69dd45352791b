import { Controller } from '../../core/Controller'
import { backToMain, navigateTo } from '../../core/navigation'
import { effect, reactive } from '../../core/reactive'
import { find, findOrNull } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import type { UserInfoModel } from '../../models/user'
import { PagedListController } from '../../ui/list/PagedListController'
import { openPerson } from '../../ui/people/openPerson'
import { TabController } from '../../ui/tabs/TabController'
import { fetchFollowers, fetchFollowing, fetchFriends } from '../relationApi'

const SCENE = '通讯录'

/** Whom one knows: friends, whom one follows, and by whom one is followed. */
export class FollowFansListController extends Controller {
  readonly lists = [
    {
      label: '好友',
      users: this.own(new PagedListController<UserInfoModel>(fetchFriends)),
      empty: '还没有好友呢～',
      end: '•͈ᴗ⁃͈ 暂时没有更多好友了 •͈ᴗ⁃͈',
    },
    {
      label: '关注',
      users: this.own(new PagedListController<UserInfoModel>(fetchFollowing)),
      empty: '还没有关注任何人呢～',
      end: '•͈ᴗ⁃͈ 暂时没有更多关注了 •͈ᴗ⁃͈',
    },
    {
      label: '粉丝',
      users: this.own(new PagedListController<UserInfoModel>(fetchFollowers)),
      empty: '还没有粉丝呢～',
      end: '•͈ᴗ⁃͈ 暂时没有更多粉丝了 •͈ᴗ⁃͈',
    },
  ] as const
  /** The first that holds anybody stands open; which one that is, is known when all have come. */
  readonly tabs = reactive<TabController | null>(null)

  constructor() {
    super()
    void this.open()
  }

  private async open() {
    await Promise.all(this.lists.map(({ users }) => users.loadMore()))
    if (this.isClosed) return
    const first = this.lists.findIndex(({ users }) => users.loadedItems.peek().length > 0)
    const tabs = this.own(new TabController(Math.max(0, first)))
    this.tabs.value = tabs
    this.own(effect(() => trackEvent('fans_followers_page', { subpage_name: this.lists[tabs.index.value]!.label })))
  }

  /** Into the room where they are, or to their page. */
  visit = ({ userId, roomId }: UserInfoModel) =>
    roomId ? find('RoomManager').enterRoom(roomId, SCENE) : openPerson(userId, SCENE)

  chat = (user: UserInfoModel) =>
    navigateTo('/chatDetails', { arguments: user, parameters: { scene: '关注粉丝列表点击' } })

  publishMoment = () => navigateTo('/publishMoment', { parameters: { scene: SCENE } })

  flyBalloon = () => {
    backToMain()
    findOrNull('MainPage')?.selectTab('home', SCENE, 'send_balloon')
  }
}
