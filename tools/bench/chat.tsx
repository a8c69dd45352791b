// A long chat: `?count=10000`, and what can happen to it.
import { render } from 'preact'
import { computed } from '../../src/core/reactive'
import { ApiResponse } from '../../src/net/ApiResponse'
import { GrowingListView } from '../../src/ui/list/GrowingListView'
import { ListPlace } from '../../src/ui/list/ListPlace'
import { PagedListController } from '../../src/ui/list/PagedListController'

const PAGE = 20
const WORDS = '今天下班路过江边，有人在拉手风琴，站着听了三首，风很大，谁也没有走。'

interface Message {
  id: number
  text: string
}

/** Between one line and eight, as people write. */
const write = (id: number): Message => ({ id, text: `${id} ${WORDS.repeat(4).slice(0, (id * 37) % 120)}` })

const count = Number(new URLSearchParams(location.search).get('count') ?? 10_000)
const FIRST = 1_000_000
let last = FIRST + count - 1

const rest = (ms: number) => new Promise((soon) => setTimeout(soon, ms))
const history = new PagedListController<Message, number>(async (after) => {
  if (after !== null) await rest(100)
  const from = after ?? last + 1
  const size = after === null ? count : PAGE
  const items = Array.from({ length: size }, (_, nth) => write(from - 1 - nth))
  return ApiResponse.success({ items, next: from - size })
})
const messages = computed(() => history.loadedItems.value.toReversed())
export const place = new ListPlace()

const drawMessage = ({ id, text }: Message) => (
  <div class={`flex px-16 py-8 ${id % 3 ? '' : 'justify-end'}`}>
    <p data-id={id} class="max-w-240 rounded-16 bg-white/10 px-12 py-8 text-14 break-words">
      {text}
    </p>
  </div>
)

const Chat = () => (
  <div class="flex h-full flex-col">
    <GrowingListView
      items={messages.value}
      idOf={(message) => message.id}
      row={drawMessage}
      older={history}
      place={place}
    />
    <div id="bar" style={{ flex: 'none', height: '60px', background: '#282830' }} />
  </div>
)

export const receive = (howMany = 1) => {
  const came = Array.from({ length: howMany }, () => write(++last)).toReversed()
  history.loadedItems.value = [...came, ...history.loadedItems.value]
}
void history.loadMore()
export const newest = () => last
export const showChat = () => render(<Chat />, document.getElementById('app')!)
