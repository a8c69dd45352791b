/*
 * Tests the album controller without drawing its page. The start function signs in somebody with
 * the named photos, puts an endless gallery in place of the real one and hands the controller a
 * plain object as its page. The tests edit and save through the controller, answer the questions
 * that open as layers, and compare the edited list with the album in the cloud. Several of them
 * hold back or lose answers to see what a slow or failing save leaves behind.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { type Layer, layers } from '../../core/layers'
import { find, provide } from '../../core/services'
import { AppRequest } from '../../net/AppRequest'
import type { GalleryAsset } from '../../platform/gallery'
import { AlbumController } from './AlbumController'

const JPEG = Uint8Array.from([0xff, 0xd8, 0xff])

/** Somebody's album, and a gallery of pictures without end. */
async function start(...names: string[]) {
  const cloud = await startTestCloud()
  const photos = names.map((name, at) => ({ id: 10 + at, url: `cloud:/pictures/photo/${name}.svg` }))
  const me = await cloud.signIn({ album: photos })
  const saved = () => cloud.world.people.get(me.id)!.album
  let taken = 0
  // The counter gives each picture different bytes, so that no two uploads are the same file.
  const picture = () => ({ thumbnail: async () => new Blob([JPEG, String(++taken)]) }) as unknown as GalleryAsset
  provide('Gallery', { choose: async ({ isMultiple } = {}) => Array.from({ length: isMultiple ? 3 : 1 }, picture) })

  let isOpen = true
  // Has just what the controller uses of a layer: it sets onBack itself, adds to begun and calls
  // close.
  const page = { close: () => (isOpen = false), onBack: null as (() => void) | null, begun: new Set() }
  const album = new AlbumController(page as unknown as Layer)
  onTestFinished(() => album.dispose())
  // Until the album is known, add is null and the tests could not begin.
  await expect.poll(() => album.saved.value).not.toBeNull()
  return {
    ...cloud,
    me,
    album,
    back: () => page.onBack!(),
    isOpen: () => isOpen,
    savedIds: () => saved().map((photo) => photo.id),
    savedUrls: () => saved().map((photo) => photo.url),
  }
}

/** Answers the question on top, or closes the page there. */
async function answer(name: string, result?: unknown) {
  // Questions open some time after the call that asks them, so this waits for the right layer to
  // be on top.
  await expect.poll(() => layers.value.at(-1)?.name).toBe(name)
  layers.value.at(-1)!.close(result)
}
const QUESTION = 'setting_mine_photos_page_pop_alert'

test('photos are added, thrown away and put in order; others see it once it is saved', async () => {
  const { album, savedIds, savedUrls, isOpen, origin } = await start('cat-1', 'sea-1', 'forest-1')
  expect(album.save.value).toBeNull()
  await album.add.value!()
  // Six photos are there now, and the third goes to the front: forest, cat, sea and the three new
  // ones.
  album.move(2, 0)
  const [forest, cat] = album.photos.value
  // The first question is answered with no and the second with yes, so one of the six photos goes.
  void album.remove(cat!)
  await answer(QUESTION, false)
  void album.remove(cat!)
  await answer(QUESTION, true)
  await expect.poll(() => album.photos.value.length).toBe(5)
  // The cloud still has the old album, since nothing has been saved.
  expect(savedIds()).toEqual([10, 11, 12])

  await album.save.value!()
  expect(savedIds().slice(0, 2)).toEqual([forest!.id, 11])
  expect(new Set(savedUrls().slice(2)).size).toBe(3)
  for (const url of savedUrls()) expect((await fetch(url.replace('cloud:', origin))).status).toBe(200)
  expect(isOpen()).toBe(false)
})

test('nine photos and no more', async () => {
  const { album } = await start('cat-1')
  // The count goes from 1 to 4 to 7, and the last round may only take two of the three pictures
  // offered.
  for (let round = 0; round < 3; round++) await album.add.value!()
  expect([album.photos.value.length, album.add.value]).toEqual([9, null])
})

test('what arrived before a save failed is not sent again, and nothing that was done is lost', async () => {
  const { album, hold, savedUrls, isOpen, origin } = await start()
  await album.add.value!()
  // A short timeout and a held answer make the save fail after the files have been uploaded.
  AppRequest.init({ baseURL: origin, timeout: 500 })
  const release = hold('/api/v1/user/album/update')
  await album.save.value!()
  release()
  expect([album.photos.value.length, isOpen()]).toEqual([3, true])

  const uploads = find('UploadManager')
  // An upload during the second save would fail the test: the addresses from the first one have to
  // be used again.
  provide('UploadManager', { enqueue: () => expect.fail('sent twice') } as never)
  await album.save.value!()
  provide('UploadManager', uploads)
  expect([savedUrls().length, isOpen()]).toEqual([3, false])
})

test('an album whose save is answered late closes by itself, unless somebody goes on with it', async () => {
  const { album, lose, isOpen, savedUrls, origin } = await start('cat-1')
  await album.add.value!()
  AppRequest.init({ baseURL: origin, timeout: 300 })
  const mend = lose('/api/v1/user/album/update')
  await album.save.value!()
  // An edit after the save was given up counts as going on, so the late answer must leave the page
  // open.
  album.move(3, 0)
  mend()
  await expect.poll(() => AppRequest.hasOpen('album')).toBe(false)
  // That nothing happens cannot be polled for, so the page gets a moment in which it could wrongly
  // close.
  await new Promise((soon) => setTimeout(soon, 50))
  expect([savedUrls().length, isOpen()]).toEqual([4, true])

  const mendAgain = lose('/api/v1/user/album/update')
  await album.save.value!()
  expect(isOpen()).toBe(true)
  mendAgain()
  await expect.poll(isOpen).toBe(false)
})

test('"back" ends a save that hangs; then it asks before it leaves', async () => {
  const { album, back, hold, isOpen, savedIds } = await start('cat-1')
  await album.add.value!()
  const release = hold('/api/v1/user/upload/token')
  const saved = album.save.value!()
  expect(album.save.value).toBeNull()
  // The first "back" only ends the save; the photos and the page stay.
  back()
  expect(album.save.value).not.toBeNull()
  release()
  await saved
  expect([isOpen(), album.photos.value.length, savedIds()]).toEqual([true, 4, [10]])

  back()
  await answer(QUESTION, false)
  expect(isOpen()).toBe(true)
  back()
  await answer(QUESTION, true)
  await expect.poll(isOpen).toBe(false)
})

test('a page without changes is left at once, and takes its files with it', async () => {
  const { album, back, isOpen } = await start('cat-1')
  void album.crop(album.photos.value[0]!)
  // Closing the cropper without a result leaves the downloaded file in the list, but counts as no
  // change, so "back" asks nothing.
  await answer('/image_cropper')
  expect(await find('Files').list('/tmp')).toEqual([album.photos.value[0]!.url])
  back()
  await expect.poll(isOpen).toBe(false)
  album.dispose()
  await expect.poll(() => find('Files').list('/tmp')).toEqual([])
})

test('photos that another phone has added meanwhile are not thrown away', async () => {
  const { album, me, world, savedIds } = await start('cat-1', 'sea-1')
  const added = { id: 12, url: 'cloud:/pictures/photo/forest-1.svg' }
  world.step(() => world.people.change(me.id, { album: [...me.album, added] }))
  await album.saved.load() // as when the page is seen again
  // The first load came before any edit and brought the third photo in. The second comes after
  // this move and must not undo the new order.
  album.move(2, 0)
  await album.saved.load()
  await album.save.value!()
  expect(savedIds()).toEqual([12, 10, 11])
})
