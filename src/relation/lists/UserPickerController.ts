/*
 * Holds what a picker of people needs: paged lists with their texts, tabs, and the ids of those
 * already invited. Following and followers are fetched page by page, while recent chats are put
 * together from two requests, first the conversations and then the users behind them, and form a
 * single page.
 */
import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { fetchUsers } from '../../im/conversations/conversationApi'
import { isServiceAccount } from '../../models/im'
import type { UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import type { CursorPage } from '../../net/fetchCursorPage'
import { PagedListController } from '../../ui/list/PagedListController'
import { TabController } from '../../ui/tabs/TabController'
import { fetchFollowers, fetchFollowing } from '../relationApi'

/** Lists of people to invite (recent chats, following, followers), and who was invited already. */
export class UserPickerController extends Controller {
  readonly tabs = this.own(new TabController())
  readonly lists = [
    {
      label: '最近聊天',
      users: this.own(listOf(fetchRecentChats)),
      empty: '还没有最近聊天呢～',
      end: '•͈ᴗ⁃͈ 暂时没有更多最近聊天了 •͈ᴗ⁃͈',
    },
    {
      label: '关注 ',
      users: this.own(listOf(fetchFollowing)),
      empty: '还没有关注任何人呢～',
      end: '•͈ᴗ⁃͈ 暂时没有更多关注了 •͈ᴗ⁃͈',
    },
    {
      label: '粉丝',
      users: this.own(listOf(fetchFollowers)),
      empty: '还没有粉丝呢～',
      end: '•͈ᴗ⁃͈ 暂时没有更多粉丝了 •͈ᴗ⁃͈',
    },
  ] as const
  readonly invited = reactive<ReadonlySet<number>>(new Set())

  /**
   * Puts a new set in place of the old one instead of adding to it, so that the reactive value
   * changes and its readers notice.
   */
  markInvited = (userId: number) => void (this.invited.value = new Set(this.invited.peek()).add(userId))
}

/** People from the latest chats, in their order. */
async function fetchRecentChats(): Promise<ApiResponse<CursorPage<UserInfoModel>>> {
  const chats = await find('ImConversationService').conversationPage()
  const peers = (chats.data?.conversations ?? []).map(({ peer }) => peer).filter((peer) => !isServiceAccount(peer))
  // With nobody to look up, the second request is skipped.
  if (peers.length === 0) return chats.map(() => ({ items: [], next: null }))
  // Gives the users the order of their chats, whatever order they arrive in: for peers 8, 3, 5, an
  // answer of 3, 5, 8 is sorted back to 8, 3, 5.
  const placeOf = ({ userId }: UserInfoModel) => peers.indexOf(userId)
  return (await fetchUsers(peers)).map((users) => ({
    items: [...users].sort((one, other) => placeOf(one) - placeOf(other)),
    next: null,
  }))
}

const listOf = (fetch: (after: string | null) => Promise<ApiResponse<CursorPage<UserInfoModel>>>) =>
  new PagedListController<UserInfoModel>(fetch, ({ userId }) => userId).keepUpToDate('follows')
