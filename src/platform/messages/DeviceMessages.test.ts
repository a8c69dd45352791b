/*
 * Checks what a device has stored after changes, history pages, messages of its own and resets.
 * Each test opens a database of its own, sets a place with `reset`, feeds in numbered changes and
 * reads the result back, newest first. The database is the in-memory IndexedDB that the first
 * import installs, so it has to be there before a tab opens.
 */
import 'fake-indexeddb/auto'
import { expect, onTestFinished, test } from 'vitest'
import { ImChanges, ImConversation, ImHistoryPage, ImMessage, ImPlace, ImRemoval } from '../../models/im'
import { DeviceMessages } from './DeviceMessages'

const ME = 5001
const PEER = 5002
let last = 0

const fail = (error: unknown) => {
  throw error
}

/** Two tabs of one device. */
function openTabs() {
  // A new name for each call keeps the tests apart, while both tabs get the same one and so share
  // their data.
  const name = `messages_${++last}`
  const tabs = [1, 2].map(() => new DeviceMessages(name, ME, fail))
  onTestFinished(() => {
    for (const tab of tabs) tab.close()
  })
  return tabs as [DeviceMessages, DeviceMessages]
}

const message = (number: number, more: Partial<ImMessage> = {}) =>
  ImMessage.of({ id: `m${number}`, sender: PEER, receiver: ME, data: `${number}`, number, revision: number, ...more })

/**
 * Carries the numbers after `since` up to and including `to`: `changes(2, 3)` holds only m3,
 * unless `more` replaces the messages.
 */
const changes = (since: number, to: number, more: Partial<ImChanges> = {}) => {
  const messages = Array.from({ length: to - since }, (_, at) => message(since + at + 1))
  return ImChanges.of({ list: 'a', since, last: to, messages, ...more })
}

const textsOf = async (tab: DeviceMessages) => (await tab.page(PEER)).map(({ data }) => data)

test('each change is written once and in order, whichever tab hears of it first', async () => {
  const [one, other] = openTabs()
  await one.reset(ImPlace.of({ list: 'a', last: 0 }))
  await one.apply(changes(0, 2))
  const removals = [ImRemoval.of({ peer: PEER, ids: ['m1'] })]
  await one.apply(changes(2, 3, { messages: [], removals }))
  await other.apply(changes(0, 2)) // late: the first message would come back
  expect(await textsOf(other)).toEqual(['2'])
  await other.apply(changes(5, 6)) // something in between was not written: the next start asks for it
  expect((await one.place())?.last).toBe(3)
  // This page was taken at 2, before change 3 removed m1, so it must not bring m1 back.
  await other.keepPage(ImHistoryPage.of({ at: 2, messages: [message(1)] }))
  expect(await textsOf(one)).toEqual(['2'])
})

test('what only the device has keeps its place, until the service has it', async () => {
  const [tab] = openTabs()
  await tab.reset(ImPlace.of({ list: 'a', last: 0 }))
  await tab.apply(changes(0, 2))
  const mine = ImMessage.of({
    id: 'mine',
    sender: ME,
    receiver: PEER,
    data: 'mine',
    status: 'failed',
    after: 2,
    time: 9,
  })
  await tab.keep(mine)
  // Both have `after: 2`, so they stay between 2 and 3 when 3 arrives; the later `time` puts the
  // tip above.
  await tab.keep(mine.with({ id: 'tip', data: 'tip', status: 'tip', time: 10 }))
  await tab.apply(changes(2, 3))
  expect(await textsOf(tab)).toEqual(['3', 'tip', 'mine', '2', '1'])
  // The same id now has number 4: it moves to the top instead of appearing twice.
  await tab.apply(changes(3, 4, { messages: [mine.with({ status: null, number: 4, revision: 4 })] }))
  await tab.keep(mine) // gives up waiting for an answer that has just come another way
  expect(await textsOf(tab)).toEqual(['mine', '3', 'tip', '2', '1'])
})

test('a list that went on without the device begins anew; another one leaves nothing', async () => {
  const [tab] = openTabs()
  await tab.reset(ImPlace.of({ list: 'a', last: 0 }))
  await tab.apply(changes(0, 1, { conversations: [ImConversation.of({ peer: PEER, unread: 1 })] }))
  await tab.keep(message(0, { status: 'tip', after: 1 }))
  // The place jumps from 1 to 5000, so message 1 and the conversation go. The tip, whose text is
  // "0", exists only here and stays.
  await tab.reset(ImPlace.of({ list: 'a', last: 5000 }))
  expect([await textsOf(tab), await tab.conversation(PEER)]).toEqual([['0'], null])
  await tab.reset(ImPlace.of({ list: 'b', last: 1 }))
  expect([await textsOf(tab), (await tab.place())?.list]).toEqual([[], 'b'])
})

test('pages are read back from any message on; a deleted conversation leaves what came later', async () => {
  const [tab] = openTabs()
  await tab.reset(ImPlace.of({ list: 'a', last: 0 }))
  await tab.apply(changes(0, 40))
  // A page holds 15 messages: 40 to 26, then 25 to 11, as the message given is itself left out.
  const [first, second] = [await tab.page(PEER), await tab.page(PEER, message(26))]
  expect([first[0]?.number, first.at(-1)?.number, second[0]?.number, second.length]).toEqual([40, 26, 25, 15])
  const removals = [ImRemoval.of({ peer: PEER, upTo: 40 })]
  await tab.apply(changes(40, 42, { messages: [message(42)], removals }))
  expect(await textsOf(tab)).toEqual(['42'])
})

test('a page that was asked for before too much was missed leaves no gap behind it', async () => {
  const [tab] = openTabs()
  await tab.reset(ImPlace.of({ list: 'a', last: 0 }))
  await tab.apply(changes(0, 20))
  await tab.reset(ImPlace.of({ list: 'a', last: 5000 }))
  await tab.apply(changes(5000, 5001))
  // Message 6 went with the reset, so 5 and 4 would stand below 5001 with a gap between.
  await tab.keepPage(ImHistoryPage.of({ at: 5001, messages: [message(5), message(4)] }), message(6))
  expect(await textsOf(tab)).toEqual(['5001'])
  // Message 5001 is still stored, so this page joins on to it directly.
  await tab.keepPage(ImHistoryPage.of({ at: 5001, messages: [message(5000), message(4999)] }), message(5001))
  expect(await textsOf(tab)).toEqual(['5001', '5000', '4999'])
})
