/*
 * Records with a TestMicrophone at sped-up time and ends the recording from outside, by covering
 * the page or pulling the microphone out. What counts afterwards is the toasts, the mode of the
 * button and the seconds left over. A single tap starts each recording and no second tap stops it,
 * so the outcome comes from the draft's handling of a completed recording.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { MemoryFiles } from '../../../testing/MemoryFiles'
import { speedUpTime } from '../../../testing/speedUpTime'
import { TestMicrophone } from '../../../testing/TestMicrophone'
import { reactive } from '../../core/reactive'
import { provide } from '../../core/services'
import { openSeenWhile } from '../../core/upToDate'
import { permissions } from '../../platform/permissions'
import * as toasts from '../../ui/toast'
import { VoiceDraft } from './VoiceDraft'

const TOO_SHORT = '录音被打断，太短了，没有保留'
const UNPLUGGED = '麦克风断开了，录音到此为止'

test.each([
  ['another page covers it', 6, []],
  ['another page covers it', 3, [TOO_SHORT]],
  ['the microphone is unplugged', 6, [UNPLUGGED]],
  ['the microphone is unplugged', 3, [UNPLUGGED, TOO_SHORT]],
])('a voice ends when %s after %d s: it says %j, and is kept if it is long enough', async (end, seconds, said) => {
  // The microphone, the files and the granted permission must be in place before the tap that
  // starts to record.
  const microphone = new TestMicrophone()
  microphone.install()
  provide('Files', new MemoryFiles())
  vi.spyOn(permissions, 'status').mockResolvedValue('granted')
  const toast = vi.spyOn(toasts, 'showToast')
  // All calls of the spy are compared at the end, so toasts of an earlier case must not be among
  // them.
  toast.mockClear()
  speedUpTime()
  const isSeen = reactive(true)
  const draft = openSeenWhile(isSeen, () => new VoiceDraft(reactive(null), { leastSeconds: 5, tooShort: '' }))
  onTestFinished(() => draft.dispose())
  draft.tap()
  await expect.poll(() => draft.seconds.value, { interval: 1 }).toBe(seconds)
  if (end === 'another page covers it') isSeen.value = false
  else microphone.unplug()
  // While recording the mode is 'stop', so this waits for the end. With 3 s nothing is kept and
  // the button records again; with 6 s it plays.
  await expect.poll(() => draft.mode.value).toBe(seconds < 5 ? 'record' : 'play')
  expect([draft.seconds.value, toast.mock.calls.flat()]).toEqual([seconds < 5 ? 0 : seconds, said])
})
