/*
 * Runs the picking functions against a gallery and a file store in memory. Each test sets
 * `chosen`, picks, and then looks at the result and at what lies in `/tmp`. The fake pictures
 * carry their title and the requested limits in their content, so a test can tell whether a file
 * is the original or a smaller copy, and with which limits it was made.
 */
import { beforeEach, expect, test } from 'vitest'
import { MemoryFiles } from '../../testing/MemoryFiles'
import { find, provide } from '../core/services'
import type { GalleryAsset } from '../platform/gallery'
import { deletePickerTempFiles } from './pickerFiles'
import { pickImageFiles, pickMedia, pickSingleImage } from './pickImages'

// The beginning of a JPEG of 720 × 540.
const SMALL = Uint8Array.from([0xff, 0xd8, 0xff, 0xc0, 0, 17, 8, 0x02, 0x1c, 0x02, 0xd0, ...Array(10).fill(0)])

const asset = (title: string, more: Partial<GalleryAsset> = {}): GalleryAsset => ({
  title,
  isVideo: false,
  size: async () => ({ width: 4000, height: 3000 }),
  file: async () => new Blob([title]),
  // Begins with a real header, so that the extension and size can be read from it; the text behind
  // it records the request.
  thumbnail: async (edge, quality) => new Blob([SMALL, `${title} ${edge} ${quality}`]),
  ...more,
})
/**
 * Has a file but no thumbnail, so any conversion that makes it smaller gives null.
 */
const broken = asset('broken.jpg', { thumbnail: async () => null })

let chosen: GalleryAsset[]
beforeEach(() => {
  provide('Files', new MemoryFiles())
  // `chosen` is read only when the picker opens, so a test may set it after this.
  provide('Gallery', { choose: async () => chosen })
})
const contentOf = async (path: string) => (await find('Files').read(path))?.content.text()

test('one picture comes as a small file with its size', async () => {
  chosen = [asset('photo.jpg')]
  const picked = await pickSingleImage('file')
  // The size is that of the small copy, read from its header, not the 4000 × 3000 that the asset
  // reports.
  expect(picked).toEqual({
    value: expect.stringMatching(/^\/tmp\/[0-9a-f]{32}\.jpg$/),
    size: { width: 720, height: 540 },
  })
  expect(await contentOf(picked!.value)).toContain('photo.jpg 720 70')
})

test.each([
  ['nothing', []],
  ['a moving picture', [asset('cat.gif')]],
  ['a picture that cannot be read', [broken]],
])('of %s nothing is picked', async (_, given) => {
  chosen = given
  expect(await pickSingleImage('bytes')).toBeNull()
  // A pick that fails must leave no file behind.
  expect(await find('Files').list('/tmp')).toEqual([])
})

test('several come in the order of choice, without the broken one, and no more than asked for', async () => {
  chosen = [asset('a'), broken, asset('b'), asset('c')]
  // The limit of 3 applies before the conversion: a, the broken one and b are tried, and c does
  // not move up to fill the gap.
  const picked = await pickImageFiles({ maxCount: 3, maxPixelSize: 1080, imageQuality: 80 })
  const contents = await Promise.all(picked!.map((one) => contentOf(one.value)))
  // The last nine characters are just the recorded text, without the header bytes.
  expect(contents.map((content) => content!.slice(-9))).toEqual(['a 1080 80', 'b 1080 80'])
})

test('a page that closes deletes its own pictures and leaves those of others', async () => {
  chosen = [asset('chat')]
  const below = await pickSingleImage('file')
  const above = await pickImageFiles({ maxCount: 1 })
  // The list may also hold a web address, which must not disturb the deletion of the file beside
  // it.
  await deletePickerTempFiles(['https://pictures.example/1.jpg', above![0]!.value])
  expect(await find('Files').list('/tmp')).toEqual([below!.value])
})

test('a video is kept in the gallery until it is sent, and may be gone by then', async () => {
  const video = { isVideo: true, thumbnail: async () => new Blob([SMALL]) }
  chosen = [asset('party.mp4', video), asset('gone.mp4', { ...video, file: async () => null })]
  const media = await pickMedia(9)
  // After picking, only the thumbnails have been written; the full files follow with `file()`.
  expect(await find('Files').list('/tmp')).toEqual(media!.map((one) => one.thumbnail))
  const files = await Promise.all(media!.map((one) => one.file()))
  // The extension comes from the title, as a video's bytes are not examined. The missing one gives
  // null and does not stop the other.
  expect(files).toEqual([expect.stringMatching(/^\/tmp\/.*\.mp4$/), null])
  expect(await contentOf(files[0]!)).toBe('party.mp4')
})

test('a photo goes as it is, but one that the store would refuse is made smaller', async () => {
  // 12,000 × 9000 is 108 million pixels, above the limit for whole pictures; the usual 12 million
  // of the first stay below it.
  chosen = [asset('whole.png'), asset('giant.png', { size: async () => ({ width: 12_000, height: 9000 }) })]
  const media = await pickMedia(9)
  const files = await Promise.all(media!.map((one) => one.file()))
  const contents = await Promise.all(files.map((path) => contentOf(path!)))
  // The first is the untouched content, the second a copy with the limits for giant pictures.
  expect(contents).toEqual(['whole.png', expect.stringContaining('giant.png 1600 90')])
})
