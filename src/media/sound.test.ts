/*
 * Plays the sounds of one phone against each other: a live room, voice clips, a recording, and a
 * recording in another tab. A table of events runs through the functions that `openPhone` gives,
 * one after the other, and then compares what is heard and whether the microphone is in use. Two
 * longer tests follow what takes time: a silence that ends by itself, and a microphone that is
 * slow to open. The microphone object is shared by the whole module, so a test that changes it has
 * to put it back.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { MemoryFiles } from '../../testing/MemoryFiles'
import { speedUpTime } from '../../testing/speedUpTime'
import { TestMicrophone } from '../../testing/TestMicrophone'
import { TestPlayer } from '../../testing/TestPlayer'
import { reactive } from '../core/reactive'
import { provide } from '../core/services'
import { openSeenWhile } from '../core/upToDate'
import { permissions } from '../platform/permissions'
import { givePlayerBack, playVoice, takePlayer } from '../platform/players'
import { openTabConnection } from '../platform/tabs'
import { Voice } from './Voice'

const microphone = new TestMicrophone()

beforeEach(() => {
  microphone.install()
  TestPlayer.install()
  provide('Files', new MemoryFiles())
  vi.spyOn(permissions, 'status').mockResolvedValue('granted')
  speedUpTime()
})

/**
 * Two `Voice` objects share the phone: `page` lives under `openSeenWhile` and so notices being
 * covered, while `other` is made outside it and does not. At the end the other tab is told to have
 * stopped, so that its recording does not silence the next test.
 */
function openPhone() {
  const isSeen = reactive(true)
  const [page, other] = [openSeenWhile(isSeen, () => new Voice()), new Voice()]
  const tab = openTabConnection<boolean>('recording')
  onTestFinished(() => {
    page.dispose()
    other.dispose()
    tab.tell(false)
  })
  return {
    async 'somebody talks in the room'() {
      const player = takePlayer()
      playVoice(player, {} as MediaStream)
      onTestFinished(() => givePlayerBack(player))
    },
    'a clip is tapped': () => page.play('clip'),
    'a clip starts elsewhere': () => other.play('other clip'),
    'one records': () => page.record(),
    'the recording ends': () => page.finishRecording(),
    'another page covers it': () => void (isSeen.value = false),
    'the phone rings': () => TestPlayer.interrupt(),
    'another tab records': () => tab.tell(true),
  }
}
/**
 * Taken from the keys of `openPhone`, so a misspelt event in the table does not compile.
 */
type Event = keyof ReturnType<typeof openPhone>

test.each<[events: Event[], heard: string[], isRecorded?: boolean]>([
  [
    ['somebody talks in the room', 'a clip is tapped'],
    ['clip', 'live'],
  ],
  [['a clip is tapped', 'a clip starts elsewhere'], ['other clip']],
  [['somebody talks in the room', 'a clip is tapped', 'the phone rings'], ['live']],
  [['somebody talks in the room', 'a clip is tapped', 'one records'], [], true],
  [['a clip is tapped', 'another tab records'], []],
  [['one records', 'somebody talks in the room', 'a clip starts elsewhere'], [], true],
  [['somebody talks in the room', 'one records', 'the recording ends'], ['live']],
  [['somebody talks in the room', 'one records', 'another page covers it'], ['live']],
])('%j: one hears %j', async (events, heard, isRecorded = false) => {
  const phone = openPhone()
  // Each event is awaited before the next, since the order decides the outcome: a clip before a
  // recording is not the same case as one after it.
  for (const event of events) await phone[event]()
  // Polled, because sounds may stop or return a little after the event has resolved. Both values
  // sit in one array, so they have to be right at the same moment.
  await expect.poll(() => [TestPlayer.heard(), microphone.recorders > 0]).toEqual([heard, isRecorded])
})

test('a room is silent while another tab records, and until that tab is gone', async () => {
  const phone = openPhone()
  await phone['somebody talks in the room']()
  phone['another tab records']()
  await expect.poll(TestPlayer.heard).toEqual([])
  // Nobody has told that the other tab stopped: the room has to come back without a message.
  await expect.poll(TestPlayer.heard).toEqual(['live'])
})

test('only what records silences a room: it sounds on while the microphone opens, also for a page that is left', async () => {
  const phone = openPhone()
  await phone['somebody talks in the room']()
  microphone.opensInMs = 15_000
  onTestFinished(() => void (microphone.opensInMs = 0))
  let isOver = false
  // Not awaited: the loop below has to look while the microphone is still opening.
  void phone['one records']().then(() => (isOver = true))
  for (let look = 0; !isOver; look++) {
    expect(TestPlayer.heard()).toEqual(['live'])
    // The first look is at a page still in view, the later ones at a page that was left; the room
    // must sound in both.
    if (look === 1) phone['another page covers it']()
    await new Promise((soon) => setTimeout(soon, 100))
  }
  expect(TestPlayer.heard()).toEqual(['live'])
})
