/*
 * Walks through a random but repeatable sequence of steps in a room, with a listener on the other
 * side. After each step nobody may be heard while their button says otherwise. After every fifth
 * step both must agree within a time limit. Recording a greeting competes for the same microphone,
 * so it is among the steps.
 */
import { expect, test } from 'vitest'
import { installPages } from '../../../testing/installPages'
import { openRoomWithListener } from '../../../testing/openRoomWithListener'
import { speedUpTime } from '../../../testing/speedUpTime'
import { layers } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import type { NewcomerSayHiController } from '../../home/voice/NewcomerSayHiController'

/** `SEED=5 npx vitest run microphone` tries another sequence. */
const SEED = Number(process.env.SEED) || 1
const STEPS = 120
/** The longest time in which a microphone opens. */
const OPENS_MS = 3000
/** Until a voice has arrived: only what fails waits so long. */
const PATIENCE_MS = 30_000
const GREETING = '/newcomerSayhiSetting'

/** Numbers from 0, the same for the same seed. */
function drawFrom(seed: number) {
  // The product stays far below 2^53, so the numbers are exact. Seed 1 gives 48271 first, and
  // `draw(10)` returns 1. From 0 it would never move on, hence the `|| 1` at `SEED`.
  let last = seed
  return (below: number) => {
    last = (last * 48271) % 2147483647
    return last % below
  }
}

const pass = (ms: number) => new Promise((done) => setTimeout(done, ms))

test(`what others hear is what the own button says: seed ${SEED}`, async () => {
  const { enter, microphone, isHeard } = await openRoomWithListener()
  installPages()
  speedUpTime()
  const room = () => find('RoomManager').room.peek()
  const isRecording = () => microphone.recorders > 0
  // Seated, not muted and not recording: a recording takes the voice away from the room.
  const saysHeard = () => !!room()?.seats.mySeat && !room()!.audio.isMuted.value && !isRecording()
  const page = () => layers.peek().at(-1)!

  /** Something that one does on the page of the room. */
  const inRoom = (run: () => unknown) => () => {
    // Does nothing for who is not inside, so any step may follow any other.
    if (!room()?.isInside.peek()) return
    enter()
    run()
  }
  const steps = {
    enter,
    leave: () => find('RoomManager').leaveRoom(),
    sit: inRoom(() => void room()!.seats.takeMic()),
    stand: inRoom(() => void room()!.seats.leaveMic()),
    tapMute: inRoom(() => room()!.seats.mySeat && room()!.audio.setMuted(!room()!.audio.isMuted.value)),
    async record() {
      if (page().path !== GREETING) void navigateTo(GREETING)
      const { draft } = (await page().slot.ready) as NewcomerSayHiController
      if (draft.mode.peek() === 'play') draft.recordAgain()
      draft.tap()
    },
    cover: () => void navigateTo('/setting'),
    goBack: () => page().close(),
    unplug: () => microphone.unplug(),
  }
  // Repeats raise the odds: with the nine steps there are 16 kinds, and 'sit' is four of them.
  const often = ['enter', 'enter', 'sit', 'sit', 'sit', 'tapMute', 'tapMute'] as const
  const kinds = [...(Object.keys(steps) as (keyof typeof steps)[]), ...often]

  const draw = drawFrom(SEED)
  const log: string[] = []
  for (let step = 1; step <= STEPS; step++) {
    // The first factor is 0 or 1, so the microphone opens at once or within up to 2999 ms.
    microphone.opensInMs = draw(2) * draw(OPENS_MS)
    const kind = kinds[draw(kinds.length)]!
    log.push(kind)
    await steps[kind]()
    await pass(draw(4) * 100)
    // Only one direction is checked here: being heard late is fine at this point, being heard
    // unwillingly is not.
    expect(isHeard() && !saysHeard(), `heard against their will: ${log}`).toBe(false)
    if (step % 5 > 0) continue
    const isAsSaid = () => isHeard() === saysHeard() && (page().path === GREETING || !isRecording())
    // At most 1500 rounds of 20 ms, left as soon as both agree.
    for (let left = PATIENCE_MS / 20; !isAsSaid() && left > 0; left--) await pass(20)
    // An object is never the same as a boolean, so this fails whenever it is reached, and prints
    // both states with the steps so far.
    if (!isAsSaid()) expect({ isHeard: isHeard(), isRecording: isRecording() }, `${log}`).toBe(saysHeard())
  }
})
