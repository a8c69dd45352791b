/*
 * Draws the square: a header with the bell and the button to publish, a bar of tabs and one list
 * for each feed. Bar and pages share the same `tabs` and are both made from `square.feeds`, so
 * label and list match by position. The lists come from the controller; the components here only
 * choose how they look, and what stands in for an empty one.
 */
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AfterFrame } from '../../ui/AfterFrame'
import { AppButton, ImageButton, MainButton } from '../../ui/AppButton'
import { PagedListView } from '../../ui/list/PagedListView'
import { AppImage } from '../../ui/picture/AppImage'
import { StatusView } from '../../ui/StatusView'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { UnreadBadge } from '../../ui/UnreadBadge'
import { FloatingFirstCharge } from '../../wallet/firstCharge/FirstChargeEntrance'
import { MomentCard } from '../card/MomentCard'
import type { MomentList } from '../MomentList'
import { SquarePageController } from './SquarePageController'

export default screen(
  () => new SquarePageController(),
  (square) => <SquarePage square={square} />,
)

/**
 * The feed of followed people alone gets an invitation for when it is empty. For the others
 * `empty` is false, which `Feed` turns into undefined, as if nothing had been given.
 */
const SquarePage = ({ square }: { square: SquarePageController }) => (
  <div class="relative flex min-h-0 flex-1 flex-col pt-safe">
    <header class="flex h-56 shrink-0 items-center pr-12 pl-20">
      <h1 class="mr-auto text-24 font-bold">{tr('广场')}</h1>
      <Bell onTap={square.openNotices} />
      <ImageButton
        class="size-44"
        source="assets/icons/add_circle_brand.png"
        imageSize={32}
        label={tr('发布动态')}
        onTap={square.publish}
      />
    </header>
    <WaveTabBar
      class="h-44 pl-[calc(20*var(--scale)-8px)]"
      tabs={square.tabs}
      labels={square.feeds.map(({ label }) => tr(label))}
    />
    <AfterFrame>
      <TabPageView tabs={square.tabs}>
        {square.feeds.map(({ label, list }) => (
          <Feed key={label} list={list} empty={label === '关注' && <NobodyFollowed onTap={square.showRecommended} />} />
        ))}
      </TabPageView>
    </AfterFrame>
    <FloatingFirstCharge class="bottom-16" />
  </div>
)

/** Opens the notices of comments and likes, and shows how many are new. */
const Bell = ({ onTap }: { onTap: () => unknown }) => (
  <AppButton class="relative size-44" label={tr('互动消息')} onTap={onTap}>
    <AppImage source="assets/icons/notice_bell.png" width={28} height={28} />
    <UnreadBadge
      class="absolute top-4 left-24 h-16 min-w-16 text-10"
      count={find('ImConversationService').interactNoticeUnread.value}
    />
  </AppButton>
)

/**
 * Reads `publishedCount` while drawing, so a change of the count draws the feed again with the new
 * key.
 */
const Feed = ({ list, empty }: { list: MomentList; empty?: false | preact.VNode }) => (
  <PagedListView
    // A new key makes a new view, at its top: whoever has published a moment sees it there.
    key={list.publishedCount.value}
    list={list}
    row={(moment) => <MomentCard moment={moment} list={list} />}
    rowHeight={260}
    gap={32}
    class="pt-16 pb-32"
    empty={empty || undefined}
    endText={tr('•͈ᴗ⁃͈ 暂时没有更多了 •͈ᴗ⁃͈')}
  />
)

/**
 * Its button leads to the recommended feed, through `showRecommended`, where there are people to
 * follow.
 */
const NobodyFollowed = ({ onTap }: { onTap: () => void }) => (
  <StatusView
    kind="empty"
    text={`${tr('你的关注列表空荡荡的')}\n${tr('去推荐里关注些你感兴趣的人吧~')}`}
    action={<MainButton onTap={onTap}>{tr('去推荐看看')}</MainButton>}
  />
)
