/*
 * Drives the profile endpoints through the app's own request layer against a test cloud, and
 * checks the answers along with what the album and the person's record hold afterwards. A refused
 * request has to leave them as they were.
 */
import { expect, test } from 'vitest'
import { UserPhotoModel } from '../src/models/user'
import { AppRequest } from '../src/net/AppRequest'
import { startTestCloud } from '../testing/startTestCloud'

test('a rearranged album keeps the ids of the photos it had', async () => {
  const { signIn, origin } = await startTestCloud()
  await signIn()
  const save = (...names: string[]) =>
    AppRequest.post('/api/v1/user/album/update', {
      data: { images: names.map((name) => ({ url: `${origin}/${name}` })) },
    })
  // A Map from name to id keeps the order of the answer, so its keys also tell how the album is
  // arranged.
  const load = async () => {
    const photos = await AppRequest.getList('/api/v1/user/album/list', { listKey: 'images', as: UserPhotoModel })
    return new Map(photos.data!.map((photo) => [photo.url.replace(`${origin}/`, ''), photo.id]))
  }
  await save('sea', 'cat')
  const before = await load()
  await save('moon', 'cat', 'sea')
  const after = await load()
  expect([...after.keys()]).toEqual(['moon', 'cat', 'sea'])
  expect([after.get('cat'), after.get('sea')]).toEqual([before.get('cat'), before.get('sea')])
  expect(new Set(after.values()).size).toBe(3)

  // The string spreads into ten names, one more than an album holds; the three photos from before
  // must remain.
  expect((await save(...'0123456789')).isSuccess).toBe(false)
  expect((await load()).size).toBe(3)
})

test('a change of the profile leaves the rest, and refuses what breaks the rules', async () => {
  const { signIn, world } = await startTestCloud()
  const mei = await signIn({ nickname: '小美', birthday: new Date(1999, 0, 1).getTime(), intro: '你好' })
  expect((await AppRequest.put('/api/v1/user/update', { short_intro: '早' })).isSuccess).toBe(true)
  // An empty name, one of 21 characters where 20 are allowed, and a birthday that makes somebody
  // zero years old.
  for (const change of [{ nickname: '' }, { nickname: '很'.repeat(21) }, { birthday: Date.now() }]) {
    expect((await AppRequest.put('/api/v1/user/update', change)).isSuccess).toBe(false)
  }
  expect(world.people.get(mei.id)).toMatchObject({ nickname: '小美', intro: '早' })
})
