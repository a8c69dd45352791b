/*
 * Checks how the cloud treats changes to a profile and an album, by sending requests to a test
 * cloud that each test starts for itself. Where the answer alone isn't enough, a test reads the
 * record in `world` or loads the album again to see what was stored. A test signs somebody in
 * first, since the routes act on whoever is asking.
 */
import { expect, test } from 'vitest'
import { fillUserInfo } from '../../src/account/accountApi'
import { UserPhotoModel } from '../../src/models/user'
import { AppRequest } from '../../src/net/AppRequest'
import { startTestCloud } from '../../testing/startTestCloud'

/** Its owner would learn who looks at it. */
const ELSEWHERE = 'https://elsewhere.example/face.jpg'

const update = (data: Record<string, unknown>) => AppRequest.put('/api/v1/user/update', { data })

test('a rearranged album keeps the ids of the photos it had', async () => {
  const { signIn, origin } = await startTestCloud()
  await signIn()
  const save = (...names: string[]) =>
    AppRequest.post('/api/v1/user/album/update', {
      data: { images: names.map((name) => ({ url: `${origin}/${name}` })) },
    })
  const load = async () => {
    const photos = await AppRequest.getList('/api/v1/user/album/list', { listKey: 'images', as: UserPhotoModel })
    // A Map keeps the order of insertion, so its keys also show the order of the album.
    return new Map(photos.data!.map((photo) => [photo.url.replace(`${origin}/`, ''), photo.id]))
  }
  await save('sea', 'cat')
  const before = await load()
  await save('moon', 'cat', 'sea')
  const after = await load()
  expect([...after.keys()]).toEqual(['moon', 'cat', 'sea'])
  expect([after.get('cat'), after.get('sea')]).toEqual([before.get('cat'), before.get('sea')])
  expect(new Set(after.values()).size).toBe(3)

  // The string spreads into ten names, one more than an album holds. The refusal must leave the
  // three photos in place.
  expect((await save(...'0123456789')).isSuccess).toBe(false)
  expect((await load()).size).toBe(3)
})

test('a change of the profile leaves the rest, and refuses what breaks the rules', async () => {
  const { signIn, world, origin } = await startTestCloud()
  const mei = await signIn({ nickname: '小美', birthday: new Date(1999, 0, 1).getTime(), intro: '你好' })
  expect((await update({ short_intro: '早' })).isSuccess).toBe(true)
  const long = '很'.repeat(21)
  // A zero-width space and a Hangul filler: not empty by length, yet nothing is seen.
  const unseen = '\u200B\u3164'
  const changes = [
    { nickname: '' },
    { nickname: unseen },
    { nickname: '\u202E小美' },
    { nickname: long },
    { birthday: Date.now() },
    { avatar: ELSEWHERE },
    // The face of customer service.
    { avatar: new URL('/pictures/tile/headphones.webp', origin).href },
  ]
  const refused = [
    ...changes.map(update),
    fillUserInfo(mei.birthday, 2, long),
    AppRequest.post('/api/v1/user/album/update', { data: { images: [{ url: ELSEWHERE }] } }),
  ]
  for (const answer of refused) expect((await answer).isSuccess).toBe(false)
  expect(world.people.get(mei.id)).toEqual({ ...mei, intro: '早' })
})

test('who had a face from elsewhere, or too long a name, keeps it with any other change', async () => {
  const { signIn, world } = await startTestCloud()
  const old = await signIn({ nickname: '很'.repeat(50), birthday: new Date(1999, 0, 1).getTime() })
  // The name has 50 characters but equals the stored one, so it isn't judged again.
  expect((await update({ nickname: old.nickname, short_intro: '早' })).isSuccess).toBe(true)
  const { id } = await signIn({ avatar: ELSEWHERE, birthday: new Date(1999, 0, 1).getTime() })
  const change = { avatar: ELSEWHERE, nickname: '𝓜𝓮𝓲'.repeat(5) } // letters that take the place of two
  // Fifteen letters with a `length` of 30: a limit in UTF-16 units that refuses the 21 characters
  // of the test above would refuse this too.
  expect((await update(change)).isSuccess).toBe(true)
  expect(world.people.get(id)).toMatchObject(change)
})
