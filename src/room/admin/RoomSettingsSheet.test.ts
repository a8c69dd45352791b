/*
 * Checks for four roles that the entries the settings sheet offers match what the test server
 * permits. Each case opens the sheet before the room's details have arrived, waits for the right
 * labels, then sends four changes and compares their success, and finally the room's state, with
 * the table.
 */
import { expect, test } from 'vitest'
import { openTestRoom } from '../../../testing/openTestRoom'
import { layers } from '../../core/layers'
import { MicMode, RoomRole } from '../../models/room'
import { clearSeatCharmValues, updateRoom } from './adminApi'
import { type RoomSettings, showRoomSettingsSheet } from './RoomSettingsSheet'

const { owner, admin, compere, member } = RoomRole

test.each([
  [owner, '房间管理 房间模式 上麦模式 邀请好友 清除魅力值 关闭公屏', [true, true, true, true]],
  [admin, '房间管理 房间模式 上麦模式 邀请好友 举报 清除魅力值 关闭公屏', [true, true, true, true]],
  [compere, '邀请好友 举报 清除魅力值 关闭公屏', [false, false, true, true]],
  [member, '邀请好友 举报', [false, false, false, false]],
])('role %i finds %s, and the server allows as much', async (role, offered, allowed) => {
  const { entered, hold } = await openTestRoom({ role })
  // Holding back the details makes the sheet open on incomplete knowledge; after the release its
  // entries have to correct themselves, hence the poll below.
  const release = hold('/api/v1/room/detail')
  const room = await entered()
  void showRoomSettingsSheet(room)
  const { entries } = (await layers.peek().at(-1)!.slot.ready) as RoomSettings
  release()
  await expect.poll(() => entries.value.map(({ label }) => label).join(' ')).toBe(offered)

  // The order matches `allowed`: title, microphone mode, muted text, cleared charm values. A
  // compere has false, false, true, true, so only the last two may succeed.
  const answers = [
    await updateRoom(room.id, { title: '今晚聊点什么' }),
    await updateRoom(room.id, { mic_mode: MicMode.request }),
    await updateRoom(room.id, { text_mute: true }),
    await clearSeatCharmValues(room.id),
  ]
  expect(answers.map(({ isSuccess }) => isSuccess)).toEqual(allowed)
  const { state } = room
  // The change reaches the state with a delay, so it is awaited. The title and microphone mode
  // were sent earlier and are compared right after it.
  await expect.poll(() => state.info.value?.textMute).toBe(allowed[2])
  expect([state.info.value?.title === '今晚聊点什么', state.info.value?.micMode === MicMode.request]).toEqual(
    allowed.slice(0, 2),
  )
})
