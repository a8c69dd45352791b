/*
 * Draws the address book: a bar with tabs above the paged lists, or a loading view until the
 * controller knows which list opens first. The controller owns the tabs and the lists, and the
 * page only reads them. Taps on a row, and on the buttons under an empty friends list, go back to
 * the controller, which does the navigating.
 */
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { UserInfoModel } from '../../models/user'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { PagedListView } from '../../ui/list/PagedListView'
import { GenderAgeTag } from '../../ui/people/GenderAgeTag'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserBadgeRow } from '../../ui/people/UserBadgeRow'
import { StatusView } from '../../ui/StatusView'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { FollowFansListController } from './FollowFansListController'

export default screen(
  () => new FollowFansListController(),
  (people) => <FollowFansListPage people={people} />,
)

/** In the order of `people.lists`. */
const TAB_NAMES = ['好友 ', '关注 ', '粉丝'] as const

function FollowFansListPage({ people }: { people: FollowFansListController }) {
  // If friends are remembered from an earlier opening, the controller sets this within its
  // constructor, and the lists are drawn at once. Otherwise it stays null until a load has shown
  // where to start.
  const tabs = people.tabs.value
  // Tabs, names and lists are matched by position alone, and the buttons for finding friends hang
  // on position 0 as well. Moving a list means moving its name and that check with it. The
  // `rowHeight` of 72 has to agree with the `h-72` of `PersonRow`.
  return (
    <div class="flex h-full flex-col">
      <AppNavBar
        heading={tr('好友 ')}
        title={tabs && <WaveTabBar tabs={tabs} labels={TAB_NAMES.map((name) => tr(name))} />}
      />
      {tabs ? (
        <TabPageView tabs={tabs}>
          {people.lists.map((list, at) => (
            <PagedListView
              key={list.label}
              list={list}
              row={(user) => <PersonRow user={user} people={people} />}
              rowHeight={72}
              empty={
                <StatusView
                  kind="empty"
                  text={tr(list.empty)}
                  action={at === 0 && <FindFriendsButtons people={people} />}
                />
              }
              endText={tr(list.endText)}
            />
          ))}
        </TabPageView>
      ) : (
        <StatusView kind="loading" />
      )}
    </div>
  )
}

/**
 * A `roomId` above 0 marks the avatar as live, and a tap on it then enters that room instead of
 * opening the person's page. A gender of 0 leaves out the gender and age tag. `min-w-0` lets the
 * middle column shrink below the width of a long nickname, which keeps the chat button inside the
 * row.
 */
const PersonRow = ({ user, people }: { user: UserInfoModel; people: FollowFansListController }) => (
  <div class="flex h-72 items-center gap-12 px-20">
    <UserAvatar
      user={user}
      size={48}
      isOnline={user.isOnline}
      isLive={user.roomId > 0}
      onTap={() => people.visit(user)}
    />
    <div class="flex min-w-0 flex-1 flex-col items-start gap-4">
      <Nickname isOneLine class="text-16 font-semibold" name={user.nickname} isVip={user.isVip === 1} />
      <div class="flex h-18 max-w-full items-start gap-4 overflow-hidden">
        {user.gender > 0 && <GenderAgeTag gender={user.gender} birthday={user.birthday} />}
        <UserBadgeRow user={user} height={18} />
      </div>
    </div>
    <ImageButton
      class="h-48 w-36 rounded-12"
      source="assets/images/personal/btn_chat.png"
      imageSize={18}
      label={tr('聊一聊')}
      onTap={() => people.chat(user)}
    />
  </div>
)

/** Offered to whoever has no friends yet. */
const FindFriendsButtons = ({ people }: { people: FollowFansListController }) => (
  <div class="mt-8 flex gap-12 text-14 large:flex-wrap large:justify-center font-medium text-white">
    <AppButton class="h-40 rounded-20 border border-white/30 px-20" onTap={people.publishMoment}>
      {tr('发布动态')}
    </AppButton>
    <AppButton class="h-40 rounded-20 bg-accent px-20" onTap={people.flyBalloon}>
      {tr('放飞热气球')}
    </AppButton>
  </div>
)
