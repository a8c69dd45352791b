/*
 * Lays out the party page: tabs and entrances on top, a list of rooms for each tab, and the button
 * for the own room above their lower end. State and actions live in `PartyPageController`; the
 * components here read its signals and pass its methods on as handlers. A tab is known by its
 * position in `party.lists`, which selects the rooms, the extra content above them and the text
 * for an empty list.
 */
import { screen } from '../../core/Slot'
import { type AppText, tr } from '../../core/translations'
import { AfterFrame } from '../../ui/AfterFrame'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppRefreshView } from '../../ui/list/AppRefreshView'
import { PagedListSection } from '../../ui/list/PagedListView'
import { Face } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { StatusView } from '../../ui/StatusView'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { AllGameTypes, GameTypeRow } from './GameTypes'
import { openOwnPartyRoom } from './ownRoom'
import { PartyBanners } from './PartyBanners'
import { PartyPageController, RECOMMENDED, TOGETHER } from './PartyPageController'
import { PartyRoomCard, WaitingCards } from './PartyRoomCard'
import { ScrollAwareBox } from './ScrollAwareBox'

export default screen(
  () => new PartyPageController(),
  (party) => <PartyPage party={party} />,
)

const PartyPage = ({ party }: { party: PartyPageController }) => (
  <ScrollAwareBox class="relative flex min-h-0 flex-1 flex-col pt-safe">
    <h1 class="sr-only">{tr('派对')}</h1>
    <header class="flex h-56 shrink-0 items-center pr-12">
      <WaveTabBar
        class="h-48 min-w-0 flex-1 pl-[calc(20*var(--scale)-8px)]"
        size={18}
        selectedSize={24}
        tabs={party.tabs}
        labels={party.lists.map(({ label }) => tr(label))}
      />
      <ImageButton
        class="size-48"
        source="assets/icons/search.png"
        imageSize={28}
        label={tr('搜索')}
        onTap={party.openSearch}
      />
      <RankEntry party={party} />
    </header>
    <AfterFrame>
      <TabPageView tabs={party.tabs}>
        {party.lists.map(({ label }, tab) => (
          <Rooms key={label} party={party} tab={tab} />
        ))}
      </TabPageView>
    </AfterFrame>
    <OwnRoomButton />
  </ScrollAwareBox>
)

const NO_ROOMS = '当前没有房间，开个房间和朋友一起玩小游戏吧~'
/**
 * Indexed by tab, so it needs one entry for each of `party.lists`, in the same order: followed,
 * recommended, together.
 */
const EMPTY: readonly AppText[] = ['你还没有关注的房间哦~', NO_ROOMS, NO_ROOMS]

/**
 * Draws any of the tabs. `party.refresh` takes no tab: it reloads whichever one is selected at
 * that moment, which is the one being pulled.
 */
const Rooms = ({ party, tab }: { party: PartyPageController; tab: number }) => (
  <AppRefreshView onRefresh={party.refresh}>
    {tab === RECOMMENDED && <GameTypeRow party={party} />}
    {tab === RECOMMENDED && <PartyBanners banners={party.banners} />}
    {tab === TOGETHER && <AllGameTypes party={party} />}
    <PagedListSection
      list={party.lists[tab]!.rooms}
      row={(room) => <Room party={party} tab={tab} room={room} />}
      columns={2}
      gap={10}
      rowHeight={180}
      class="px-20 pt-10 pb-80"
      waiting={<WaitingCards />}
      empty={<StatusView kind="empty" text={tr(EMPTY[tab]!)} />}
      endText={tr('•͈ᴗ⁃͈ 暂时没有更多了 •͈ᴗ⁃͈')}
    />
  </AppRefreshView>
)

/**
 * A card moves only while the page is visible and its own tab is selected. With tab 1 selected,
 * the cards of tab 2 are paused; once the page is hidden, all are.
 */
const Room = ({
  party,
  tab,
  room,
}: {
  party: PartyPageController
  tab: number
  /**
   * Taken from `enter`, so that the rows cannot drift from what it accepts.
   */
  room: Parameters<typeof party.enter>[0]
}) => (
  <PartyRoomCard
    room={room}
    isPaused={!party.isVisible.value || party.tabs.index.value !== tab}
    onTap={() => party.enter(room)}
  />
)

/**
 * Has three states. Before the entrance has loaded there is the plain icon and no handler; with an
 * avatar, the face and its crown; with an empty avatar, the plain icon again, now with a handler.
 * `openRank` empties the avatar, which is how the face disappears after a visit.
 */
const RankEntry = ({ party }: { party: PartyPageController }) => {
  const { value: rank } = party.rank
  return (
    <AppButton class="relative size-48" label={tr('派对榜')} onTap={rank && party.openRank}>
      {rank?.yesterdayTop1Avatar ? (
        <>
          <Face source={rank.yesterdayTop1Avatar} size={32} />
          <AppImage class="absolute top-0 left-0" source="assets/images/rank/corner_crown.png" width={30} height={30} />
        </>
      ) : (
        <AppImage source="assets/images/rank/icon_entrance.png" width={32} height={32} />
      )}
    </AppButton>
  )
}

/** Opens the person's own room. The list fades out behind the button. */
const OwnRoomButton = () => (
  <div class="pointer-events-none absolute inset-x-0 bottom-0 flex justify-center bg-linear-to-t from-page from-40% to-transparent pt-24 pb-16">
    <AppButton
      class="pointer-events-auto h-40 min-w-135 gap-6 rounded-20 bg-accent px-16 text-14 font-semibold shadow-[0_6px_20px_#ff730066]"
      onTap={openOwnPartyRoom}
    >
      <AppImage source="assets/icons/nav_create_room.png" width={20} height={20} />
      {tr('我的房间')}
    </AppButton>
  </div>
)
