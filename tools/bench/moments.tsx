/*
 * Builds feeds of made-up moments and puts them on a page called `bench_feed`, where a benchmark
 * can find, scroll and time them. Records are worked out from their id alone, so two feeds of one
 * length hold the same. `makeFeed` makes the records at once but shows nothing until its `show` is
 * called. `showNewest` instead takes a real moment from the server and keeps it for `open`, which
 * therefore has to come after it.
 */
import { navigateTo } from '../../src/core/navigation'
import { find } from '../../src/core/services'
import { MomentImageModel, MomentModel } from '../../src/models/moment'
import { UserInfoModel } from '../../src/models/user'
import { MomentCard } from '../../src/moment/card/MomentCard'
import type { MomentList } from '../../src/moment/MomentList'
import { fetchMoments } from '../../src/moment/momentApi'
import { ApiResponse } from '../../src/net/ApiResponse'
import { showPage } from '../../src/ui/layers/open'
import { PagedListController } from '../../src/ui/list/PagedListController'
import { PagedListView } from '../../src/ui/list/PagedListView'

// Feeds of any length.

const FACES = 24
const PAGE = 20
const SCENES = ['sea', 'cat', 'moon', 'city', 'books']
const AUTHORS = 500

/**
 * Ids that are 500 apart share an author: 7 and 507 both give user 5007. The object is made anew
 * for each moment.
 */
const authorOf = (id: number) =>
  UserInfoModel.of({
    userId: 5000 + (id % AUTHORS),
    nickname: `小满${id % AUTHORS}`,
    gender: 1 + (id % 2),
    birthday: 900_000_000_000,
    avatar: `${location.origin}/faces/${id % FACES}.webp`,
  })

/**
 * The id decides the pictures too: moment 7 has 7 % 4 = 3 of them, moon, city and books, and
 * moment 8 has none.
 */
const momentOf = (id: number) =>
  MomentModel.of({
    id,
    userId: 5000 + (id % AUTHORS),
    content: `第${id}天，海边的风把所有照片都吹歪了`,
    createTimestamp: 1_700_000_000 + id,
    likeCount: id % 40,
    user: authorOf(id),
    images: Array.from({ length: id % 4 }, (_, at) =>
      MomentImageModel.of({
        url: `${location.origin}/pictures/photo/${SCENES[(id + at) % SCENES.length]}-${at}.webp`,
        width: 900,
        height: 1200,
      }),
    ),
  })

/** A list that has `first` at once, and then more without an end. */
const listOf = <T extends { id: number }>(first: T[], more: () => T[]) => {
  let next = first
  return new PagedListController<T>(
    async () => {
      const items = next
      // The page after this one is made while this one is handed out, so `more` already runs
      // during the first request.
      next = more()
      return ApiResponse.success({ items, next: 'more' })
    },
    ({ id }) => id,
  )
}

/**
 * Leaves out `from` and takes in `to`: `range(20, 40, …)` makes 21 to 40, which follows `range(0,
 * 20, …)` without a gap.
 */
const range = <T,>(from: number, to: number, make: (at: number) => T) =>
  Array.from({ length: to - from }, (_, at) => make(from + at + 1))

const showFeed = (feed: PagedListController<MomentModel>) => {
  // The cast hides that only these two members are added to a plain controller. If the card comes
  // to read another one of `MomentList`, the compiler won't ask for it here.
  const list = Object.assign(feed, { unfolded: new Set<number>(), name: 'bench' }) as unknown as MomentList
  void showPage('bench_feed', () => (
    <div class="flex h-full flex-col">
      <PagedListView
        list={list}
        row={(moment) => <MomentCard moment={moment} list={list} />}
        rowHeight={260}
        gap={32}
      />
    </div>
  ))
}

/** Makes the records of a feed; `show` then opens it, and `loadMore` takes in another page. */
export function makeFeed(count: number) {
  // The first page holds the whole feed. Later ones repeat the same ids, 5,001 to 5,020 for a feed
  // of 5,000.
  const feed = listOf(range(0, count, momentOf), () => range(count, count + PAGE, momentOf))
  return { show: () => showFeed(feed), loadMore: feed.loadMore }
}

let first: MomentModel

/** Somebody's newest moment with a picture, on a page of its own. A tap on its author leads to them, not to a room. */
export async function showNewest() {
  const newest = (await fetchMoments({ kind: 'newest' })).data!.items
  first = newest.find(
    ({ images, user }) => images.length === 1 && !user!.roomInfo && user!.userId !== find('UserStore').userId,
  )!
  showFeed(listOf([first], () => []))
  return { text: first.content, name: first.user!.nickname }
}

export const open = () => navigateTo('/momentDetail', { arguments: first })
