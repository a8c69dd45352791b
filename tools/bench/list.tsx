// A long list of people, `?count=10000`: as the app shows it, or `&plain`. They are made first, and shown when asked for.
import { render } from 'preact'
import { UserInfoModel } from '../../src/models/user'
import { ApiResponse } from '../../src/net/ApiResponse'
import { PagedListController } from '../../src/ui/list/PagedListController'
import { PagedListView } from '../../src/ui/list/PagedListView'
import { PersonRow } from './kit/PersonRow'

const FACES = 24
const count = Number(new URLSearchParams(location.search).get('count'))
const items = Array.from({ length: count }, (_, at) =>
  UserInfoModel.of({
    userId: at + 1,
    nickname: `小满${at + 1}`,
    avatar: `${location.origin}/faces/${at % FACES}.webp`,
  }),
)
const people = new PagedListController(
  async () => ApiResponse.success({ items, next: null }),
  ({ userId }) => userId,
)

/** The same people without any cleverness. */
const PlainList = () => (
  <div class="scroll-area flex-1">
    {items.map((user) => (
      <PersonRow key={user.userId} user={user} />
    ))}
  </div>
)

const isPlain = new URLSearchParams(location.search).has('plain')
export const showPeople = () =>
  render(
    <div class="flex h-full flex-col">
      {isPlain ? <PlainList /> : <PagedListView list={people} row={(user) => <PersonRow user={user} />} />}
    </div>,
    document.getElementById('app')!,
  )
