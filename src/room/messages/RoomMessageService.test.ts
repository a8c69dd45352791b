/*
 * Checks the public screen of a room against a simulated world: sending, muting, lost connections,
 * repeated messages, batches and the limit on rows. Each test opens its own room with
 * `openTestRoom` and compares the words of the rows, polling where they arrive with a delay. The
 * expected counts and waits follow from the constants in `RoomMessageService`.
 */
import { beforeEach, expect, type MockInstance, test, vi } from 'vitest'
import { tell } from '../../../cloud/rooms/liveRoom'
import { openTestRoom } from '../../../testing/openTestRoom'
import { find } from '../../core/services'
import { ImMessage } from '../../models/im'
import { RoomRole } from '../../models/room'
import { RichTextMessage, RichTextSegment, RoomChange } from '../../models/roomKinds'
import * as toasts from '../../ui/toast'
import type { RoomController } from '../RoomController'
import { InviteUpMicCard } from './InviteUpMicCard'
import { TextLine } from './TextLine'

let showToast: MockInstance
// `void` matters: a spy is a function, and vitest would call a function returned from `beforeEach`
// as cleanup.
beforeEach(() => void (showToast = vi.spyOn(toasts, 'showToast')))

/**
 * Comments carry their text in `data`, notices in their first span. Rows with neither, such as the
 * house rules, give undefined and are filtered out of `written`.
 */
const wordsOf = (data: any) => (data instanceof ImMessage ? data.data : data?.spans?.[0]?.text)
const written = (room: RoomController) => room.messages.rows.value.map(({ data }) => wordsOf(data)).filter(Boolean)

test('what is written stands below the house rules, once, until somebody turns the screen off', async () => {
  const { entered, world, live, roomId } = await openTestRoom()
  const room = await entered()
  // The second comment is sent before the first is answered.
  const sent = Promise.all([room.messages.sendComment('大家好'), room.messages.sendComment('我刚来')])
  expect(await sent).toEqual([true, true]) // who writes fast, or on a slow connection, loses nothing
  const notice = RichTextMessage.of({ spans: [RichTextSegment.of({ text: '八点开唱' })] })
  world.step(() => tell(world, live, 'room_rich_text', notice))
  await expect.poll(() => written(room)).toEqual(['大家好', '我刚来', '八点开唱'])

  world.step(() => {
    // The world has to change as well as the message: it is what refuses the comments further
    // down.
    world.rooms.change(roomId, { isTextMuted: true })
    tell(world, live, 'room_change', RoomChange.of({ roomInfo: { room_id: roomId, text_mute: true } }))
  })
  await expect.poll(() => written(room)).toEqual(['管理员关闭了公屏发言'])
  // `written` leaves the house rules out, so their survival is checked apart.
  expect(room.messages.rows.value[0]!.id).toBe('rules')
  // `sendComment` can be passed on without its object because it is an arrow function held in a
  // field.
  expect(await Promise.all(['还在吗', '喂'].map(room.messages.sendComment))).toEqual([false, false])
  expect(showToast).toHaveBeenLastCalledWith('禁止发言')
  // Both refused texts come back, one per line, in the order they were written.
  expect(room.messages.draft.value).toBe('还在吗\n喂')
})

test('what is written while the connection is cut stands there, and goes out by itself', async () => {
  const { entered, world, me, live, hold } = await openTestRoom()
  const room = await entered()
  const comment = () => room.messages.rows.value.at(-1)!.data as ImMessage
  // Keeps the token request unanswered until `release`, so the comment has to wait even after the
  // connection is back.
  const release = hold('/api/v1/room/token')
  world.connections!.cut(me.id)
  await expect.poll(() => find('ImManager').isConnected.value).toBe(false)
  const sent = room.messages.sendComment('听得到吗')
  // No polling is needed: the row is added and shown before `sendComment` first waits.
  expect(comment()).toMatchObject({ data: '听得到吗', status: 'sending' })
  // So long away that one has left, and comes in again.
  await expect.poll(() => find('ImManager').isConnected.value).toBe(true)
  // Taken out of the group and let in again behind the client's back, as if another join had been
  // needed.
  world.connections!.groups.putOut(live.channel, me.id)
  world.connections!.groups.letIn(live.channel, me.id)
  release()
  expect(await sent).toBe(true)
  expect(written(room)).toEqual(['听得到吗'])
  expect(comment().status).not.toBe('sending')
})

test('who was cut off sees that the screen was turned off meanwhile, and later that it is on again', async () => {
  const { entered, world, me, roomId } = await openTestRoom()
  const room = await entered()
  await room.messages.sendComment('大家好')
  async function missChange(isTextMuted: boolean) {
    // No `room_change` is told here, so the room can learn of the change only by catching up after
    // the cut.
    world.step(() => world.rooms.change(roomId, { isTextMuted }))
    world.connections!.cut(me.id)
    await expect.poll(() => room.state.info.value!.textMute).toBe(isTextMuted)
  }
  await missChange(true)
  await expect.poll(() => written(room)).toEqual(['管理员关闭了公屏发言'])
  await missChange(false)
  await expect.poll(() => written(room)).toEqual(['管理员关闭了公屏发言', '管理员开启了公屏发言'])
})

test('a comment that comes again after a cut stands once, however much was said in between', async () => {
  const { entered, live, others } = await openTestRoom()
  const room = await entered()
  // Dispatched straight to the hub, so that the id can be chosen and used twice.
  const say = (id: string, data: string) =>
    find('ImMessageHub').dispatchMessage(ImMessage.of({ id, sender: others[0]!, groupId: live.channel, data }), true)
  say('first', '大家好')
  // Sixty messages are far below the 5000 ids that the service remembers, so "first" is still
  // known afterwards.
  for (let at = 0; at < 60; at++) say(`${at}`, `${at}`)
  await expect.poll(() => written(room)).toContain('59')
  say('first', '大家好')
  // Comes after the repeated one, so once it shows, the repeated one has been dealt with and the
  // count below is final.
  say('last', '晚安')
  await expect.poll(() => written(room)).toContain('晚安')
  expect(written(room).filter((text) => text === '大家好')).toHaveLength(1)
})

test('in a busy room rows come in batches, but a comment shows its writer at once', async () => {
  const room = await (await openTestRoom()).entered()
  const say = (text: string) => room.messages.addLocalMessage(TextLine, ImMessage.of({ data: text }))
  const wait = (ms: number) => new Promise((soon) => setTimeout(soon, ms))
  const many = Array.from({ length: 10 }, (_, at) => `${at}`)
  // All ten are added in one go, so the timer started by the first shows them as one batch.
  many.forEach(say)
  await expect.poll(() => written(room)).toEqual(many)
  const more = [...many, ...many]
  more.forEach(say)
  // The batch of ten holds the next one back for 10 × 100 = 1000 ms, so after 300 ms the twenty
  // new rows are still waiting.
  await wait(300)
  expect(written(room)).toEqual(many)
  await room.messages.sendComment('我先说')
  expect(written(room)).toEqual([...many, ...more, '我先说'])
  // One's own comment was shown together with the twenty, a batch of 21. That would be 2100 ms and
  // is capped at 2000, so this row is still waiting after 800 ms. Adding it also replaces the
  // timer left from the first batch.
  say('等一下')
  await wait(800) // the first page has had its time, the own words have not
  expect(written(room).at(-1)).toBe('我先说')
  await expect.poll(() => written(room).at(-1)).toBe('等一下')
})

test('a busy room drops its oldest rows, but not while the person has scrolled back', async () => {
  const room = await (await openTestRoom()).entered()
  const { addLocalMessage, place, sendComment } = room.messages
  const writeMany = async () => {
    // Runs from 1 to 399, which with the comment after it makes 400 rows, few enough that none is
    // dropped while waiting.
    for (let at = 1; at < 400; at++) addLocalMessage(TextLine, ImMessage.of({ data: `${at}` }))
    await sendComment('我也在') // shows the others as well
    return written(room).length
  }
  place.isAtEnd.value = false
  // Away from the end the limit is 5000, so the second round keeps everything: 400 + 400.
  expect([await writeMany(), await writeMany()]).toEqual([400, 800])
  place.isAtEnd.value = true
  // At the end the limit is 500 again: of 1200 rows the newest 500 stay, the house rules not
  // counted.
  expect(await writeMany()).toBe(500)
})

test('the owner is offered to invite whoever has stayed for a while, once', async () => {
  const { entered, others } = await openTestRoom({ role: RoomRole.owner })
  const room = await entered()
  const offers = () => room.messages.rows.value.filter(({ Row }) => Row === InviteUpMicCard)
  // Of those inside the last one found no seat.
  const [stays, leaves] = others.toReversed().map((id) => room.state.members.value.get(id))
  // `performance.now`, by which the batches are timed, is left out and stays real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  try {
    // One person is scheduled twice and must still get a single offer; the other is cancelled
    // before theirs is due.
    for (const user of [stays!, leaves!, stays!]) room.inviteSuggestions.schedule(user)
    room.inviteSuggestions.cancel(leaves!.userId)
    // Has to cover both the wait for the offer and the timer that shows its row, since nothing is
    // polled afterwards.
    vi.advanceTimersByTime(10_300)
  } finally {
    // In `finally`, so that a failure does not leave later tests with timers that stand still.
    vi.useRealTimers()
  }
  expect(offers().map(({ data }) => data)).toEqual([{ user: stays, isInvited: false }])
})
