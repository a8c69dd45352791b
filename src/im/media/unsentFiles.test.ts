/*
 * Follows photo files through sending and cleaning up, with a test cloud and the browser's file
 * store. In the first two tests `keepUnsentFile` copies a photo to a path named after its message,
 * the sending succeeds or fails, and a clean-up must then delete just what no unsent message
 * needs. One looks at the clean-up of a later start, the other at signing out. The last test sends
 * a photo while the file store is locked.
 */
import { expect, test, vi } from 'vitest'
import { setIntimacy } from '../../../cloud/intimacy/addIntimacy'
import { addPerson } from '../../../cloud/people/people'
import { lockDatabase } from '../../../testing/lockDatabase'
import { startTestCloud } from '../../../testing/startTestCloud'
import { find, provide } from '../../core/services'
import { ElementType, ImImage } from '../../models/im'
import { BrowserFiles } from '../../platform/files'
import { writeMessage } from '../writeMessage'
import { deleteSentFiles, keepUnsentFile } from './unsentFiles'

/**
 * Longer than the one day for which `deleteSentFiles` spares any file, so age alone cannot be what
 * keeps the photo.
 */
const DAYS_MS = 3 * 24 * 3600 * 1000

test('a photo that could not be sent is still there after days, and gone some time after it has arrived', async () => {
  const { world, signIn, user } = await startTestCloud()
  const me = await signIn()
  const { id } = world.step(() => addPerson(world, { isRegistered: true }))
  world.step(() => setIntimacy(world, me.id, id, 20))
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  /** The app is opened anew some days later. */
  async function openLater() {
    const now = Date.now()
    vi.spyOn(Date, 'now').mockReturnValue(now + DAYS_MS)
    // A new object, so that the photo has to come from storage and not from the memory of the
    // former one.
    provide('Files', new BrowserFiles())
    await deleteSentFiles()
    // `deleteSentFiles` looks only into the user's directory of unsent files, so the original has
    // to go by another way. The clock must stay ahead until it is gone.
    await vi.waitFor(async () => expect(await find('Files').read('/tmp/photo.jpg')).toBeNull())
    vi.mocked(Date.now).mockRestore()
  }

  provide('Files', new BrowserFiles())
  await find('Files').write('/tmp/photo.jpg', 'photo')
  const image = ImImage.of({ url: '/tmp/photo.jpg', width: 4, height: 3 })
  const message = await keepUnsentFile(writeMessage(id, { elementType: ElementType.image, image }))
  const service = find('ImConversationService')
  // The second argument yields null in place of an answer, which leaves the message stored as
  // unsent.
  await service.sendMessage(message, async () => null)
  await openLater()
  const [unsent] = await service.storedPage(id)
  // The stored message points to the copy; the original was already gone when `openLater`
  // returned.
  expect(await (await find('Files').read(unsent!.image!.url))?.content.text()).toBe('photo')

  // Sent without the failing argument this time, so after another three days nothing needs the
  // copy and the whole directory is empty.
  expect((await service.sendMessage(unsent!))?.isSuccess).toBe(true)
  await openLater()
  expect(await find('Files').list('/tmp')).toEqual([])
})

test('after signing out nobody sees the photos that were sent from here; the others wait for their person', async () => {
  const { world, signIn, user } = await startTestCloud()
  const me = await signIn()
  const { id } = world.step(() => addPerson(world, { isRegistered: true }))
  world.step(() => setIntimacy(world, me.id, id, 20))
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  provide('Files', new BrowserFiles())
  const files = find('Files')
  await files.write('/tmp/photo.jpg', 'photo')
  const image = ImImage.of({ url: '/tmp/photo.jpg', width: 4, height: 3 })
  // Both start from the same file, but each copy is named after the id of its message, so one can
  // be deleted without the other.
  const [sent, unsent] = [await keepUnsentFile(photoFor(id, image)), await keepUnsentFile(photoFor(id, image))]
  // Lies in the directory of user 7 and must outlast the sign-out of somebody else.
  await files.write('/tmp/unsent/7/other.jpg', 'of another account')
  expect((await find('ImConversationService').sendMessage(sent))?.isSuccess).toBe(true)
  await find('ImConversationService').sendMessage(unsent, async () => null)
  user.clearSession()
  // The clean-up goes on after `clearSession` has returned, hence the waiting. The original and
  // the copy of the sent photo are gone; both lists are sorted because the order of the files does
  // not matter.
  await vi.waitFor(async () =>
    expect((await files.list('/tmp')).toSorted()).toEqual([unsent.image!.url, '/tmp/unsent/7/other.jpg'].toSorted()),
  )
})

test('a photo that another page keeps locked for long is sent by itself once it can be read', async () => {
  const { world, signIn, user } = await startTestCloud()
  const me = await signIn()
  const { id } = world.step(() => addPerson(world, { isRegistered: true }))
  world.step(() => setIntimacy(world, me.id, id, 20))
  user.session!.keep(find('ImManager').login(me.id, user.accessToken!))
  // Written through a separate object before the lock is taken, so the one provided below has to
  // read it from the locked database.
  await new BrowserFiles().write('/tmp/unsent/photo.jpg', 'photo')
  const unlock = await lockDatabase('files')
  provide('Files', new BrowserFiles())
  const service = find('ImConversationService')
  const photo = photoFor(id, ImImage.of({ url: '/tmp/unsent/photo.jpg', width: 4, height: 3 }))
  expect((await service.sendMessage(photo))?.isSuccess).toBe(false)
  unlock()
  // Nothing here sends the message again, so it can only arrive by itself. Exactly one id also
  // shows that it did not arrive twice.
  await expect.poll(async () => (await service.historyPage(id)).data?.map((one) => one.id)).toEqual([photo.id])
})

const photoFor = (id: number, image: ImImage) => writeMessage(id, { elementType: ElementType.image, image })
