// Whether a voice in a room comes as soon as over a bare link, and what rooms leave behind.
import { heapAfter } from './kit/countResources.mjs'
import { untilAllIsGone } from './kit/leftBehind.mjs'
import { fully, heapOf, median, times } from './kit/phone.mjs'
import { enter, openRoomsApp } from './kit/rooms.mjs'

/** The first come while the connection still gets ready. */
const EARLY_BEEPS = 4

/** The median delay of beeps, from microphone to listener: in the room, and over the bare connection. */
async function delaysOf(speaker, listener) {
  // `plain` is missing until the bare connection delivers its track, hence the `?.`. Both lists
  // need the early beeps and enough after them, or the median would rest on too few.
  await listener.waitForFunction((count) => {
    const { room, plain } = globalThis.heard
    return room.length >= count && plain?.length >= count
  }, EARLY_BEEPS + fully(15))
  const spoken = await speaker.evaluate(() => globalThis.microphone.beeps)
  const { room, plain } = await listener.evaluate(() => globalThis.heard)
  // Each beep heard is matched with the last one spoken before it: spoken at 1000 and 1500, heard
  // at 1540, gives 40 ms. This holds only while the delay is shorter than the gap between beeps; a
  // longer one would be matched with a later beep.
  const delay = (heard) => median(heard.slice(EARLY_BEEPS).map((time) => time - spoken.findLast((beep) => beep < time)))
  return [delay(room), delay(plain)]
}

/**
 * Takes the number at the start of each line, after any spaces, and skips lines that begin
 * otherwise.
 */
const findRooms = async (world) =>
  [...(await world.tellCloud('rooms')).matchAll(/^ *(\d+)/gm)].map(([, id]) => Number(id))

async function measureVoice(world) {
  const roomId = (await findRooms(world))[1]
  await world.tellCloud('crowd', String(roomId), '0', '0')
  const [speaker, listener] = [await openRoomsApp(world, '13800000001'), await openRoomsApp(world, '13800000005')]
  // Must come before the room is entered: it replaces `getUserMedia`, from which the app would
  // otherwise get a real microphone.
  await speaker.page.evaluate(() => {
    globalThis.microphone = globalThis.inside.beepingMicrophone()
  })
  for (const { page } of [speaker, listener]) await enter(page, roomId)
  await speaker.page.evaluate(() => globalThis.inside.find('RoomManager').room.value.seats.takeMic())
  await listener.page.waitForFunction(() => globalThis.inside.arrived.length > 0)
  // The first stream that arrived is the room's voice, as the bare connection does not exist yet.
  // `heard` must also be there before `connectPlainly`, whose track handler adds `plain` to it.
  await listener.page.evaluate(() => {
    globalThis.heard = { room: globalThis.inside.listenForBeeps(globalThis.inside.arrived[0]) }
  })
  await connectPlainly(speaker.page, listener.page)
  const delays = await delaysOf(speaker.page, listener.page)
  for (const { page } of [speaker, listener]) {
    await page.evaluate(() => globalThis.inside.find('RoomManager').leaveRoom())
  }
  for (const { context } of [speaker, listener]) await context.close()
  return delays
}

/** The same microphone to the same window, over the least that the browser needs. */
async function connectPlainly(speaker, listener) {
  // Kept as text because a function cannot be passed into a page; each window builds it again.
  // Waiting for all candidates puts them into the description, so one offer and one answer are
  // enough.
  const gathered = `(connection) => new Promise((done) => {
    connection.onicegatheringstatechange = () => connection.iceGatheringState === 'complete' && done()
  })`
  const offer = await speaker.evaluate(async (source) => {
    const connection = new RTCPeerConnection()
    globalThis.plain = connection
    // Sends the track that beeps in the room too, so both delays are measured against the same
    // list of spoken times.
    connection.addTransceiver(globalThis.microphone.stream.getTracks()[0], { direction: 'sendonly' })
    await connection.setLocalDescription()
    await new Function(`return ${source}`)()(connection)
    return connection.localDescription.toJSON()
  }, gathered)
  const answer = await listener.evaluate(
    async ([source, description]) => {
      const connection = new RTCPeerConnection()
      globalThis.plain = connection
      // Set before the remote description is applied, because that is what fires the event.
      connection.ontrack = ({ track }) => {
        const sound = new Audio()
        sound.srcObject = new MediaStream([track])
        void sound.play()
        globalThis.sound = sound
        globalThis.heard.plain = globalThis.inside.listenForBeeps(sound.srcObject)
      }
      await connection.setRemoteDescription(description)
      await connection.setLocalDescription()
      await new Function(`return ${source}`)()(connection)
      return connection.localDescription.toJSON()
    },
    [gathered, offer],
  )
  // The answer completes the exchange. The speaker's connection is found again through
  // `globalThis.plain`, as the evaluation that made it has ended.
  await speaker.evaluate((description) => globalThis.plain.setRemoteDescription(description), answer)
}

/** Chromium counts closed connections until it collects them, and refuses the 501st. */
async function visitRooms(page, session, roomIds, count) {
  // Goes through the rooms in a circle. Every third visit stays a little, so rooms are left at
  // different stages of connecting, and every twentieth collects garbage to keep closed
  // connections from piling up.
  await times(count, async (at) => {
    await enter(page, roomIds[at % roomIds.length])
    if (at % 3 === 0) await page.waitForTimeout(150) // some voices have come, some are on their way
    await page.evaluate(() => globalThis.inside.find('RoomManager').leaveRoom())
    if (at % 20 === 0) await session.send('HeapProfiler.collectGarbage')
  })
  await untilAllIsGone(page)
}

export async function count(world) {
  const roomIds = await findRooms(world)
  const { context, page } = await openRoomsApp(world, '13800000001')
  const session = await context.newCDPSession(page)
  const standing = async () => {
    const counts = await page.evaluate(() => {
      const { Controller, openConnections, find } = globalThis.inside
      const listeners = find('ImMessageHub').listeners.all.size
      return { controllers: Controller.open, connections: openConnections(), listeners }
    })
    return { counts, heap: await heapOf(page) }
  }
  // These first 50 visits come before the baseline, so whatever is created once and kept does not
  // count as left behind by the 200 that follow.
  await visitRooms(page, session, roomIds, 50)
  const insideBefore = await world.tellCloud('rooms')
  const before = await standing()
  await visitRooms(page, session, roomIds, 200)
  const after = await standing()
  const isAnybodyLeft = (await world.tellCloud('rooms')) !== insideBefore
  await context.close()
  // Differences are taken without their sign, so a count that fell is reported as well: 12
  // listeners before and 10 after give 2.
  const left = Object.keys(after.counts).map((what) => Math.abs(after.counts[what] - before.counts[what]))
  return [
    {
      what: 'controllers, connections and listeners left after 200 rooms',
      ours: Math.max(...left, after.counts.connections),
      unit: '',
      limit: 0,
    },
    { what: 'people left inside 200 rooms, for the cloud', ours: Number(isAnybodyLeft), unit: '', limit: 0 },
    heapAfter('200 rooms', before.heap, after.heap),
  ]
}

export default async function measureRooms(world) {
  const [voice, bare] = await measureVoice(world)
  return [
    {
      what: 'a voice in a room, from window to window',
      ours: voice,
      unit: 'ms',
      beside: ['over a bare link', bare],
      limit: bare + 50,
    },
  ]
}
