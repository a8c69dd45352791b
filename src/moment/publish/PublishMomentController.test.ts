/*
 * Drives the publishing controller against a test cloud, with plain objects standing in for the
 * layer and the gallery. The tests call `start` first, which signs in, builds the controller and
 * hands out ways to press back, to see whether the page is still open and to ask the server what
 * was published. Most then break the connection at a chosen point, by swapping `site.fetch`,
 * changing the base address or using the cloud's `lose` and `hold`. What counts is the state
 * afterwards: page open or closed, text and pictures kept, and one moment rather than two.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { type Layer, layers } from '../../core/layers'
import type { ReadonlySignal } from '../../core/reactive'
import { provide } from '../../core/services'
import { AppRequest } from '../../net/AppRequest'
import { onLateAnswer } from '../../net/lateAnswers'
import type { GalleryAsset } from '../../platform/gallery'
import { fetchMoments } from '../momentApi'
import { PublishMomentController } from './PublishMomentController'

/** A gallery whose pictures are ever wider, each 100 high. */
async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  // Shared by all choices in a test: the first gives the widths 1, 2 and 3, another would go on
  // with 4.
  let chosen = 0
  // The width takes a single byte, so it is right up to 255.
  const png = (width: number) =>
    Uint8Array.from([
      0x89,
      0x50,
      0x4e,
      0x47,
      13,
      10,
      26,
      10,
      0,
      0,
      0,
      13,
      0x49,
      0x48,
      0x44,
      0x52,
      0,
      0,
      0,
      width,
      0,
      0,
      0,
      100,
    ])
  const picture = () => {
    // Fixed when the picture is made, not when its thumbnail is read, so that reading it again
    // gives the same size.
    const width = ++chosen
    return { thumbnail: async () => new Blob([png(width)]) } as unknown as GalleryAsset
  }
  provide('Gallery', { choose: async () => [picture(), picture(), picture()] })
  let isOpen = true
  const begun = new Set<ReadonlySignal<unknown>>()
  // `onBack` stays null until the constructor of the controller puts its `leave` there, so `back`
  // works only after that.
  const page = { begun, parameters: {}, close: () => (isOpen = false), onBack: null as (() => unknown) | null }
  const moment = new PublishMomentController(page as unknown as Layer)
  // The controller does not fill this set itself, so the text is entered by hand.
  begun.add(moment.text)
  onTestFinished(() => moment.dispose())
  return {
    ...cloud,
    moment,
    // A function, since a plain boolean would be copied when a test takes the result apart, and
    // stay true.
    isOpen: () => isOpen,
    back: () => page.onBack!(),
    // Asks the server instead of the controller. It needs a working connection: without data the
    // `!` gives way to a TypeError.
    published: async () => (await fetchMoments({ kind: 'user', userId: me.id })).data!.items,
  }
}

test('pictures go with the text, in the order of choice and with their sizes', async () => {
  const { moment, published, isOpen } = await start()
  await moment.pictures.add.value!()
  // Pictures alone are not enough: `submit` depends on the text.
  expect(moment.submit.value).toBeNull()
  moment.text.value = ' 三张 '
  await moment.submit.value!()
  expect(await published()).toMatchObject([
    { content: '三张', images: [1, 2, 3].map((width) => ({ width, height: 100 })) },
  ])
  expect(isOpen()).toBe(false)
})

test('a refusal keeps text and pictures, and what has arrived is not uploaded again', async () => {
  const { moment, published, isOpen, site, origin } = await start()
  let uploads = 0
  const { fetch } = site
  // Counts the uploads on their way and passes everything on unchanged.
  site.fetch = (request, ...rest) => {
    if (request.method === 'PUT') uploads++
    return fetch(request, ...rest)
  }
  await moment.pictures.add.value!()
  // One character more than `LONGEST_MOMENT`. The controller does not check the length, so the
  // refusal comes from the server, after the pictures have been uploaded.
  moment.text.value = '字'.repeat(1501)
  await moment.submit.value!()
  expect([isOpen(), moment.pictures.items.value.length, await published()]).toEqual([true, 3, []])
  moment.text.value = '短一点'
  // Nothing answers at this address, so the second attempt fails as well, this time for want of a
  // connection.
  AppRequest.init({ baseURL: 'http://localhost:1' })
  await moment.submit.value!()
  AppRequest.init({ baseURL: origin })
  await moment.submit.value!()
  // Three attempts with three pictures make 3 uploads and not 9.
  expect([isOpen(), uploads, (await published()).length]).toEqual([false, 3, 1])
})

test('what is given up on its way is not told later, and what had arrived is not told twice', async () => {
  const { moment, published, isOpen, lose, back, site, world } = await start()
  const path = '/api/v1/moment/create'
  const { fetch } = site
  let tries = 0
  site.fetch = (request, ...rest) => {
    if (!request.url.endsWith(path)) return fetch(request, ...rest)
    tries++
    return new Response(null, { status: 502 }) // nobody behind it has heard
  }
  moment.text.value = '算了'
  const unheard = moment.submit.value!()
  // Going back has to meet a request that is under way, so this waits for the first try.
  await expect.poll(() => tries).toBeGreaterThan(0)
  back()
  await unheard
  site.fetch = fetch // not before: another try may be on its way
  expect([isOpen(), (await published()).length]).toEqual([true, 0])

  moment.text.value = '等等'
  // From here the server does what it is asked, but its answer does not arrive.
  const mend = lose(path)
  const before = world.moments.count()
  const unanswered = moment.submit.value!()
  // Proves that the moment exists before the waiting is given up.
  await expect.poll(() => world.moments.count()).toBe(before + 1)
  back()
  mend()
  await unanswered
  expect(isOpen()).toBe(true)
  // The same text once more: the list must hold one moment, though it was sent twice.
  await moment.submit.value!()
  expect([isOpen(), (await published()).length]).toEqual([false, 1])
})

test('back ends the sending, and then asks before a text is thrown away', async () => {
  const { moment, published, isOpen, hold, back } = await start()
  await moment.pictures.add.value!()
  moment.text.value = '等等'
  // Stops the sending at the upload token, before any moment can be created.
  const release = hold('/api/v1/user/upload/token')
  const sent = moment.submit.value!()
  back()
  release()
  await sent
  expect([isOpen(), await published()]).toEqual([true, []])

  const answer = async (isSure: boolean) => {
    // Not awaited yet: `leave` waits for the dialog, which is the topmost layer by now and is
    // answered in the next line.
    const left = back()
    layers.peek().at(-1)!.close(isSure)
    await left
    return isOpen()
  }
  // "No" comes first, because "yes" closes the page.
  expect([await answer(false), await answer(true)]).toEqual([true, false])
})

test('who goes back while the ring is full has published it', async () => {
  const { moment, published, isOpen, back, world } = await start()
  moment.text.value = '今天的云'
  const sent = moment.submit.value!()
  await expect.poll(() => world.moments.count()).toBeGreaterThan(0)
  await expect.poll(async () => (await published()).length).toBe(1)
  // The server has the moment already, so the submission must still end with a closed page and a
  // single moment.
  back()
  await sent
  expect([isOpen(), (await published()).length]).toEqual([false, 1])
})

test('what turns out to be published only later closes the page, unless somebody has written on', async () => {
  const { moment, isOpen, lose, origin, published } = await start()
  // A short limit, so that `submit` gives up while the answer is still lost.
  AppRequest.init({ baseURL: origin, timeout: 300 })
  // The round that keeps the page open has to be first, as the other one closes it.
  for (const [text, isKept] of [
    ['江边的风', true],
    ['江边的雨', false],
  ] as const) {
    const mend = lose('/api/v1/moment/create')
    moment.text.value = text
    await moment.submit.value!()
    expect(isOpen()).toBe(true)
    // Writing on after the sending: closing the page now would lose the new words.
    if (isKept) moment.text.value = '江边的风，和'
    // Listens before the connection is mended, or the late answer could come unnoticed.
    const told = new Promise((tell) => onLateAnswer(tell))
    mend()
    await told
    await expect.poll(isOpen).toBe(isKept)
  }
  expect((await published()).map(({ content }) => content)).toEqual(['江边的雨', '江边的风'])
})
