/*
 * Runs a `PagedListController` against a fetch function whose requests wait in a queue until the
 * test answers them, so that a test decides in which order answers arrive. `loadMore` and the like
 * are started with `void`: awaiting them before the answer is given would hang. Each list made
 * here is also kept in `opened`, and after each test it is disposed and the count of open
 * controllers has to be back at 0.
 */
import { afterEach, expect, test } from 'vitest'
import { Controller } from '../../core/Controller'
import { reportNoAnswer, setServerProbe } from '../../core/reachability'
import { ApiResponse } from '../../net/ApiResponse'
import type { CursorPage } from '../../net/fetchCursorPage'
import { PagedListController } from './PagedListController'

type Answer = ApiResponse<CursorPage<number>>

/** A server whose answers come when the test says so. */
function slowServer() {
  const waiting: { after: string | null; answer: (answer: Answer) => void }[] = []
  const list = new PagedListController<number>(
    (after) => new Promise((answer) => waiting.push({ after, answer })),
    (item) => item,
  )
  // `at` picks the request to answer, 0 being the oldest still waiting. Answered ones leave the
  // queue, so later ones move up. Returns the cursor that was asked with.
  const answer = async (given: Answer, at = 0) => {
    const [asked] = waiting.splice(at, 1)
    asked!.answer(given)
    // A timer runs after the promise callbacks that are pending, so the controller has dealt with
    // the answer before the test looks.
    await new Promise((settled) => setTimeout(settled))
    return asked!.after
  }
  opened.push(list)
  return { list, answer, waiting }
}
const page = (items: number[], next: string | null) => ApiResponse.success<CursorPage<number>>({ items, next })
const failure = new ApiResponse<CursorPage<number>>({ status: 'error', message: '服务器开小差了' })

const opened: Controller[] = []
afterEach(() => {
  for (const one of opened.splice(0)) one.dispose()
  expect(Controller.open).toBe(0)
})

test('pages follow one another by their cursor until one is the last, and nothing stands there twice', async () => {
  const { list, answer, waiting } = slowServer()
  void list.loadMore()
  void list.loadMore()
  // The second call found the end at `loading` and joined the first request.
  expect(waiting).toHaveLength(1)
  expect(await answer(page([1, 2], 'b'))).toBeNull()
  void list.loadMore()
  expect(await answer(page([3, 2, 3], 'c'))).toBe('b')
  void list.loadMore()
  // An empty page ends the list even though it brings the cursor `d`.
  expect(await answer(page([], 'd'))).toBe('c')
  expect(list.loadedItems.value).toEqual([1, 2, 3])
  expect(list.end.value).toEqual({ at: 'over' })
  await list.loadMore()
  expect(waiting).toHaveLength(0)
})

test('a page that failed without a network comes once there is one', async () => {
  let isOnline = false
  setServerProbe(async () => isOnline)
  const { list, answer, waiting } = slowServer()
  void list.loadMore()
  reportNoAnswer()
  await answer(failure)
  expect([list.end.value.at, waiting.length]).toEqual(['failed', 0])
  isOnline = true
  await expect.poll(() => waiting.length).toBe(1)
  await answer(page([1], null))
  expect(list.loadedItems.value).toEqual([1])
})

test('whoever was removed while the list was on its way stays away', async () => {
  const { list, answer } = slowServer()
  void list.loadMore()
  await answer(page([1, 2], 'b'))
  void list.loadMore()
  // 3 is not loaded yet: the removal is remembered and applied to the page, which was asked for
  // before it.
  list.removeWhere((item) => item === 3)
  await answer(page([3, 4], 'c'))
  expect(list.loadedItems.value).toEqual([1, 2, 4])
  void list.reloadFirstPage()
  list.removeWhere((item) => item < 4)
  await answer(page([1, 2, 3], 'd'))
  // The edit empties the page, but its cursor `d` remains, and that decides between `more` and
  // `over`.
  expect([list.loadedItems.value, list.end.value.at]).toEqual([[], 'more'])
})

test('a failed page says so, and is asked for again from the same place', async () => {
  const { list, answer } = slowServer()
  void list.loadMore()
  await answer(page([1], 'b'))
  void list.loadMore()
  await answer(failure)
  expect(list.end.value).toMatchObject({ at: 'failed', answer: { errorMessage: '服务器开小差了' } })
  void list.loadMore()
  expect(await answer(page([2], null))).toBe('b')
  expect(list.loadedItems.value).toEqual([1, 2])
})

test('a reload replaces everything, also a page that was on its way; a failed one changes nothing', async () => {
  const { list, answer } = slowServer()
  void list.loadMore()
  await answer(page([1], 'b'))
  void list.loadMore()
  void list.reloadFirstPage()
  // Request 0 is the page after `b`, request 1 the reload.
  await answer(failure, 1)
  expect(list.loadedItems.value).toEqual([1])
  expect(list.end.value).toEqual({ at: 'loading' })
  void list.reloadFirstPage()
  await answer(page([7], 'x'), 1)
  // Replacing the pages has made this older request stale, so 2 is dropped.
  await answer(page([2], 'c'))
  expect(list.loadedItems.value).toEqual([7])
  void list.loadMore()
  expect(await answer(page([8], null))).toBe('x')
})

test('a list whose loaded items are all removed is not over', async () => {
  const { list, answer } = slowServer()
  void list.loadMore()
  await answer(page([1, 2], 'b'))
  list.removeWhere(() => true)
  expect(list.end.value).toEqual({ at: 'more' })
  void list.loadMore()
  expect(await answer(page([3], null))).toBe('b')
})

test('a server that gives the same pages again is asked no more', async () => {
  // In the second case the third page names `b`, which the first had named already: its cursor
  // becomes null.
  for (const pages of [
    [page([1, 2], 'b'), page([1, 2], 'b')],
    [page([1], 'b'), page([2], 'c'), page([1], 'b')],
  ]) {
    const { list, answer, waiting } = slowServer()
    for (const given of pages) {
      void list.loadMore()
      await answer(given)
    }
    expect([list.loadedItems.value, list.end.value.at]).toEqual([[1, 2], 'over'])
    // The renewed first page ends at `b` like the old one, so it takes that one's place and the
    // pages behind it stay.
    void list.renew()
    await answer(pages[0]!)
    expect([list.loadedItems.value, waiting.length]).toEqual([[1, 2], 0])
  }
})
