// A long list of people, `?count=10000`: as the app shows it, or `&plain`. They are made first, and shown when asked for,
// all at once or in pages (`&page=20`).
import { render } from 'preact'
import { reactive } from '../../src/core/reactive'
import { openSeenWhile } from '../../src/core/upToDate'
import { UserInfoModel } from '../../src/models/user'
import { ApiResponse } from '../../src/net/ApiResponse'
import { PagedListController } from '../../src/ui/list/PagedListController'
import { PagedListView } from '../../src/ui/list/PagedListView'
import { PersonRow } from './kit/PersonRow'

const FACES = 24
const query = new URLSearchParams(location.search)
const count = Number(query.get('count'))
const size = Number(query.get('page') ?? count)
const items = Array.from({ length: count }, (_, at) =>
  UserInfoModel.of({
    userId: at + 1,
    nickname: `小满${at + 1}`,
    avatar: `${location.origin}/faces/${at % FACES}.webp`,
  }),
)
let asked = 0
const isSeen = reactive(true)
const people = openSeenWhile(isSeen, () =>
  new PagedListController<UserInfoModel, number>(
    async (after) => {
      asked++
      const from = after ?? 0
      return ApiResponse.success({
        items: items.slice(from, from + size),
        next: from + size < count ? from + size : null,
      })
    },
    ({ userId }) => userId,
  ).keepUpToDate(),
)

/** How many requests it costs to come back to the end of the list, of which everything was read. */
export async function returnToEnd() {
  const rest = (ms: number) => new Promise((soon) => setTimeout(soon, ms))
  while (people.end.peek().at !== 'over') await people.loadMore()
  await rest(100)
  const area = document.querySelector('.scroll-area')!
  area.scrollTop = area.scrollHeight
  await rest(2000) // what has just come isn't asked for again
  asked = 0
  isSeen.value = false
  isSeen.value = true
  await rest(500)
  return asked
}

/** The same people without any cleverness. */
const PlainList = () => (
  <div class="scroll-area flex-1">
    {items.map((user) => (
      <PersonRow key={user.userId} user={user} />
    ))}
  </div>
)

const isPlain = query.has('plain')
export const showPeople = () =>
  render(
    <div class="flex h-full flex-col">
      {isPlain ? <PlainList /> : <PagedListView list={people} row={(user) => <PersonRow user={user} />} />}
    </div>,
    document.getElementById('app')!,
  )
