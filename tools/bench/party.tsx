// What moves at a party, beside the same done plainly: `?what=tab`, `?what=rooms`, `?what=plainRooms`, `?what=plainTalk`.
import { render } from 'preact'
import { useEffect, useState } from 'preact/hooks'
import { reactive } from '../../src/core/reactive'
import { provide } from '../../src/core/services'
import { RoomGameModel } from '../../src/models/game'
import { PartyModel } from '../../src/models/party'
import { RoomEntranceItem } from '../../src/models/room'
import { ApiResponse } from '../../src/net/ApiResponse'
import { ImageCache } from '../../src/net/ImageCache'
import { BrowserPictures } from '../../src/platform/pictures/PictureStore'
import type { ActivityCarousel } from '../../src/room/activities/ActivityCarousel'
import { GameTypeRow } from '../../src/room/party/GameTypes'
import { PartyBanners } from '../../src/room/party/PartyBanners'
import type { PartyPageController } from '../../src/room/party/PartyPageController'
import { PartyRoomCard } from '../../src/room/party/PartyRoomCard'
import { ScrollAwareBox } from '../../src/room/party/ScrollAwareBox'
import { Carousel } from '../../src/ui/carousel/Carousel'
import { AppRefreshView } from '../../src/ui/list/AppRefreshView'
import { PagedListController } from '../../src/ui/list/PagedListController'
import { PagedListSection, PagedListView } from '../../src/ui/list/PagedListView'
import { ShineSweepEffect } from '../../src/ui/ShineSweepEffect'

// As in the app: a face that was seen before needs nobody's face in its place first.
provide('ImageCache', new ImageCache(new BrowserPictures()))

const ROOMS = 60
/**
 * As many as `measureTalk` lets speak in the real room; the two have to change together.
 */
const SPEAKERS = 9
const EACH_MS = 50 // 20 lines a second
const SIGNS = ['mic', 'party', 'pad', 'leaf', 'bubble']

/**
 * Faces start again after 24 files, so the room at index 23 shows the faces 23, 0, 1, 2 and 3.
 */
const face = (at: number) => `${location.origin}/faces/${at % 24}.webp`
const rooms = Array.from({ length: ROOMS }, (_, at) =>
  PartyModel.of({
    roomId: at + 1,
    title: `深夜电台 ${at + 1}`,
    cover: `${location.origin}/pictures/cover/${SIGNS[at % SIGNS.length]}-${at}.webp`,
    memberCnt: at + 1,
    memberAvatars: Array.from({ length: 5 }, (_, nth) => face(at + nth)),
  }),
)
/**
 * One request brings all 60 rooms, and `next: null` ends the list there, so scrolling is measured
 * without further pages. The grid and the whole tab both read this list, but one load of the page
 * shows just one of them.
 */
const list = new PagedListController(
  async () => ApiResponse.success({ items: rooms, next: null }),
  ({ roomId }) => roomId,
)

/**
 * The cover with nothing on it, cropped to a fixed shape: the least that a grid of rooms has to
 * draw.
 */
const PlainCover = ({ room }: { room: PartyModel }) => (
  <div class="aspect-[164/180] overflow-hidden rounded-20">
    <img src={room.cover} alt="" class="size-full object-cover" />
  </div>
)

/**
 * Both kinds go through the same list, columns, gap and row height, so what differs between
 * `rooms` and `plainRooms` is the card alone. A change to the layout in here keeps them
 * comparable.
 */
const Grid = ({ isPlain }: { isPlain: boolean }) => (
  <ScrollAwareBox class="flex h-full flex-col">
    <PagedListView
      list={list}
      row={(room) =>
        isPlain ? <PlainCover room={room} /> : <PartyRoomCard room={room} isPaused={false} onTap={() => {}} />
      }
      columns={2}
      gap={10}
      rowHeight={180}
      class="px-20"
    />
  </ScrollAwareBox>
)

const games = Array.from({ length: 12 }, (_, at) =>
  RoomGameModel.of({
    gameId: BigInt(at + 1),
    name: `五子棋 ${at + 1}`,
    homeIcon: `${location.origin}/pictures/game/${SIGNS[at % SIGNS.length]}.webp`,
  }),
)
/**
 * The names are those of the picture files: the first banner has id 1 and shows `sing-zh.svg`.
 */
const banners = ['sing', 'day', 'rank'].map((name, at) =>
  RoomEntranceItem.of({ id: at + 1, icon: `${location.origin}/pictures/banner/${name}-zh.svg` }),
)
/**
 * Stands in for the page's controller with the games and two methods that do nothing. The cast
 * keeps the compiler from asking for more, so whatever else `GameTypeRow` comes to read has to be
 * added by hand.
 */
const party = { gameTypes: reactive(games), matchGame() {}, showAllGames() {} } as unknown as PartyPageController
/**
 * `isSeen` answers true whatever happens, so the carousel is never told that it is out of sight.
 */
const activities = {
  carousel: new Carousel(reactive(banners), { restMs: 5000, isSeen: () => true }),
  isLoading: reactive(false),
  open() {},
} as unknown as ActivityCarousel

/** The tab with all that stands on it. */
const WholeTab = () => (
  <ScrollAwareBox class="flex h-full flex-col">
    <AppRefreshView onRefresh={async () => {}}>
      <GameTypeRow party={party} />
      <PartyBanners banners={activities} />
      <PagedListSection
        list={list}
        row={(room) => <PartyRoomCard room={room} isPaused={false} onTap={() => {}} />}
        columns={2}
        gap={10}
        rowHeight={180}
        class="px-20"
      />
    </AppRefreshView>
  </ScrollAwareBox>
)

/** Nine faces with a light that sweeps over each, and lines that come without any cleverness. */
function PlainTalk() {
  // Holds nine lines at most, the newest last.
  const [lines, setLines] = useState<readonly string[]>([])
  useEffect(() => {
    let count = 0
    // The effect runs once, so its own `lines` would stay the empty first ones; the function form
    // gets the current ones instead. Eight old lines and a new one remain: after the tenth tick, 2
    // to 10. The number also makes each text different, which it must be, since the text is the
    // key of its paragraph.
    const timer = setInterval(() => setLines((before) => [...before.slice(-8), `欢迎新来的朋友～ ${++count}`]), EACH_MS)
    // Without this the timer would go on setting lines after the component is gone.
    return () => clearInterval(timer)
  }, [])
  return (
    <div class="flex h-full flex-col justify-between">
      <div class="grid grid-cols-4 gap-20 p-20">
        {Array.from({ length: SPEAKERS }, (_, at) => (
          <ShineSweepEffect key={at} class="size-56 rounded-full" isRepeated>
            <img src={face(at)} alt="" class="size-56" />
          </ShineSweepEffect>
        ))}
      </div>
      <div>
        {lines.map((line) => (
          <p key={line} class="p-12 text-14">
            {line}
          </p>
        ))}
      </div>
    </div>
  )
}

/**
 * Read once, when the page loads: another view needs another address.
 */
const what = new URLSearchParams(location.search).get('what')
/**
 * A missing or unknown `what` ends in the grid with full cards, just as `rooms` does. A new view
 * therefore needs its own case here, or its figures would quietly be those of the rooms.
 */
const shown =
  what === 'plainTalk' ? <PlainTalk /> : what === 'tab' ? <WholeTab /> : <Grid isPlain={what === 'plainRooms'} />
render(shown, document.getElementById('app')!)
