/*
 * Sends files through the upload functions to a test cloud and checks addresses, progress and the
 * state in which the queue is left. `start` registers an `UploadManager` as the service that
 * `uploadAll` looks up, so it has to run before an upload begins. The hook given to it runs ahead
 * of `putObject`, and there the tests delay, count, fail or hold back a send.
 */
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { find, provide } from '../core/services'
import type { PutObject } from '../platform/objectStore'
import { putObject } from '../platform/putObject'
import { UploadManager } from './UploadManager'
import type { UploadTaskStatus } from './UploadTask'
import { uploadImageFile, uploadImages, uploadSoundFile } from './uploads'

const JPEG = new Uint8Array([0xff, 0xd8, 0xff, 0xe0, 1, 2, 3])
const md5 = (content: Uint8Array) => createHash('md5').update(content).digest('hex')
const soon = (ms: number) => new Promise<void>((go) => setTimeout(go, ms))

/** Someone who is signed in, and an uploader whose way to the store can be disturbed. */
async function start(disturb: PutObject = async () => {}) {
  const cloud = await startTestCloud()
  await cloud.signIn()
  const uploads = new UploadManager(async (upload) => {
    await disturb(upload)
    await putObject(upload)
  })
  provide('UploadManager', uploads)
  const files = find('Files')
  // The content equals the name, because a hook sees the content but no path: the key carries a
  // digest instead.
  for (const name of ['a', 'b', 'c']) await files.write(`/tmp/${name}.png`, name)
  return { ...cloud, uploads, files }
}

test('an uploaded picture can be seen by everybody, under its digest', async () => {
  const { files, origin } = await start()
  await files.write('/tmp/cat.jpg', JPEG)
  const seen: number[] = []
  const answer = await uploadImageFile('/tmp/cat.jpg', { onProgress: (share) => seen.push(share) })
  expect(answer.data).toBe(`${origin}/files/media/app/image/${md5(JPEG)}.jpg`)
  const picture = await fetch(answer.data!)
  expect(picture.headers.get('Content-Type')).toBe('image/jpeg')
  expect(new Uint8Array(await picture.arrayBuffer())).toEqual(JPEG)
  expect([seen[0], seen.at(-1)]).toEqual([0, 1])
  expect((await uploadImageFile(JPEG)).data).toBe(`${origin}/files/media/app/image/${md5(JPEG)}`)
  expect((await uploadSoundFile('/tmp/a.png')).data).toContain('/sound/')
})

test('pictures keep the order in which they were chosen, whichever arrives first', async () => {
  // The first picture is held up for 60 ms, so the second overtakes it. The order holds because
  // `Promise.all` keeps that of the tasks, not that of arrival.
  const { origin } = await start(({ content }) => content.text().then((text) => soon(text === 'a' ? 60 : 0)))
  const answer = await uploadImages(['/tmp/a.png', '/tmp/b.png'])
  expect(answer.data).toEqual(
    ['a', 'b'].map((name) => ({
      file: `/tmp/${name}.png`,
      url: `${origin}/files/media/app/image/${md5(Buffer.from(name))}.png`,
    })),
  )
  expect((await uploadImages([])).data).toEqual([])
})

test('one lost picture fails the batch with its reason, and the others still arrive', async () => {
  const arrived: string[] = []
  await start(async ({ content }) => void arrived.push(await content.text()))
  const seen: number[] = []
  // Neither `gone` nor `lost` was ever written. Both fail before the hook is reached, and their
  // equal messages shrink to one in the set of reasons.
  const answer = await uploadImages(['/tmp/a.png', '/tmp/gone.png', '/tmp/lost.png', '/tmp/b.png'], {
    onProgress: (share) => seen.push(share),
  })
  expect(answer.errorMessage).toBe('文件不存在')
  expect(arrived.toSorted()).toEqual(['a', 'b'])
  expect(seen).toEqual(seen.toSorted((one, other) => one - other))
  expect(seen.at(-1)).toBe(1)
})

test('a page that closes takes its uploads with it', async () => {
  const { uploads } = await start(({ signal }) => new Promise((_, fail) => (signal.onabort = fail)))
  const page = new AbortController()
  // Four uploads for three places: the last one is still waiting when the page closes, and has to
  // end too, or the batch would never settle.
  const batch = uploadImages(['/tmp/a.png', '/tmp/b.png', '/tmp/c.png', '/tmp/a.png'], { signal: page.signal })
  await expect.poll(() => uploads.freePlaces).toBe(0)
  page.abort()
  expect((await batch).status).toBe('cancelled')
  expect((await uploadImageFile('/tmp/a.png', { signal: page.signal })).status).toBe('cancelled')
  await expect.poll(() => uploads.freePlaces).toBe(3)
})

test('an upload with credentials that the store no longer takes is sent once more, with new ones', async () => {
  let tries = 0
  let takesNone = false
  const renewSecret = () => world.step(() => world.facts.put('storageSecret', `${tries}`))
  const { world } = await start(async () => {
    tries++
    if (takesNone) renewSecret()
  })
  await uploadImageFile('/tmp/a.png')
  renewSecret()
  // `a` was try 1. `b` is refused at try 2 with the old credentials, which are then forgotten, and
  // gets through at try 3.
  expect([(await uploadImageFile('/tmp/b.png')).isSuccess, tries]).toEqual([true, 3])
  takesNone = true
  // The secret now changes before both sends: try 4 fails with the kept credentials, try 5 with
  // fresh ones, and `isRetry` rules out a sixth.
  expect([(await uploadImageFile('/tmp/c.png')).errorMessage, tries]).toEqual(['上传失败', 5])
})

/** The same numbers in every run. */
function seeded(seed: number) {
  return () => {
    // The product can exceed the integers that a number holds exactly, but it is rounded alike in
    // each run. Seed 7 becomes 1282168116, which gives about 0.597.
    seed = (seed * 1_103_515_245 + 12_345) % 2_147_483_648
    return seed / 2_147_483_648
  }
}

const carelessView = (status: UploadTaskStatus) => {
  if (status !== 'pending') throw new Error('a view failed')
}

test('two hundred uploads, of which a third fail or are cancelled at any moment, leave the queue as it was', async () => {
  const random = seeded(7)
  let [under, most] = [0, 0]
  const { uploads } = await start(async ({ content }) => {
    most = Math.max(most, ++under)
    await soon(random() * 6)
    under--
    if ((await content.text()).startsWith('bad')) throw new Error('the connection was cut')
  })
  const tasks = Array.from({ length: 200 }, (_, at) => {
    // A sixth are bad, and a fifth of the other five sixths, again a sixth, are to be cancelled:
    // about 33, 33 and 133 of 200.
    const fate = random() < 1 / 6 ? 'bad' : random() < 1 / 5 ? 'cancelled' : 'good'
    const task = uploads.enqueue({ kind: 'image', source: new Blob([`${fate} ${at}`]) })
    if (fate === 'cancelled') setTimeout(task.cancel, random() * 400)
    // Tasks 0, 50, 100 and 150 are cancelled at once whatever their fate, and a late cancel may
    // find its upload complete. Hence the loose bounds below.
    if (at % 50 === 0) task.cancel()
    else if (fate === 'good' && at % 10 === 0) task.status.subscribe(carelessView)
    return { fate, task }
  })
  const results = await Promise.all(tasks.map(({ task }) => task.result))
  // The hook ignores the signal, so a cancelled send may sleep on for up to 6 ms before it leaves
  // the count.
  await soon(20)
  expect([uploads.freePlaces, under]).toEqual([3, 0])
  expect(most).toBeLessThanOrEqual(3)
  const endings = tasks.map(({ fate, task }, at) => `${fate} ${task.status.value} ${results[at]!.isSuccess}`)
  expect(endings.filter((ending) => ending === 'good completed true').length).toBeGreaterThan(110)
  expect(endings.filter((ending) => ending === 'cancelled cancelled false').length).toBeGreaterThan(10)
  expect(endings.filter((ending) => ending === 'bad failed false').length).toBeGreaterThan(20)
  expect(endings).not.toContain('bad completed true')
  expect((await uploadImageFile('/tmp/a.png')).isSuccess).toBe(true)
})
