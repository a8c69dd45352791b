/*
 * Runs the page's controller against a test cloud without drawing anything. The tests cover what a
 * second visit shows before the server answers, recovery from a failed load, and the tab, tracking
 * and clean-up of a page opened by a link. Changes to people go through `world.step`, and
 * `expect.poll` waits for what arrives later.
 */
import { expect, test } from 'vitest'
import { livedInId, residentIds } from '../../../cloud/people/seededPeople'
import { inChinese } from '../../../cloud/spoken'
import { startTestCloud } from '../../../testing/startTestCloud'
import { Controller } from '../../core/Controller'
import { Layer } from '../../core/layers'
import { atHand, plainScreen } from '../../core/Slot'
import { trackedEvents } from '../../core/tracking'
import { fetchUserInfo } from '../ownUser'
import { PersonalPageController } from './PersonalPageController'

/**
 * Satisfies `Layer` with a screen that draws nothing, since only the controller is under test.
 */
const route = { load: atHand(plainScreen(() => null as never)) }
const open = (name: string, argument?: unknown) => new PersonalPageController(new Layer(name, argument, route))

/**
 * Compares without the 'cloud:' prefix, because the client receives another address that contains
 * the rest.
 */
const addressOf = (url: string) => expect.stringContaining(url.replace('cloud:', ''))
const MANY_PHOTOS = residentIds[5]!

test('a page opens with what it showed last, and follows what is new', async () => {
  const { signIn, world } = await startTestCloud()
  await signIn({ id: livedInId })
  const someone = world.people.get(MANY_PHOTOS)!
  const { album } = someone
  const nickname = inChinese(someone.nickname)
  const first = open('/personal', someone.id)
  expect(first.user.value).toBeNull()
  await expect.poll(() => first.photos.items.value).toEqual(album.map((photo) => addressOf(photo.url)))
  await expect.poll(() => first.counts.value).not.toBeNull()
  // The first controller is gone before the second opens, so what the second shows at once must
  // have been kept outside it.
  first.dispose()

  // A chat asks for less than the page shows: the voice must not go.
  await fetchUserInfo(someone.id)
  world.step(() => world.people.change(someone.id, { nickname: '换了名字', album: [] }))
  // The id comes from the link this time, not from the argument. The next three checks do not
  // wait: they must hold before any answer, so the old name and album still show although the
  // world has changed.
  const second = open(`/personal?id=${someone.id}`)
  expect(second.user.value).toMatchObject({ nickname, soundCard: { url: addressOf('/voices/') } })
  expect(second.photos.items.value).toHaveLength(album.length)
  expect(second.counts.value).not.toBeNull()

  await expect.poll(() => second.user.value?.nickname).toBe('换了名字')
  // Without an album their face stands in.
  expect(second.photos.items.value).toEqual([addressOf(someone.avatar)])
  second.dispose()
})

test('a page that could not load says so, and loads when it is asked again', async () => {
  const { signIn, world } = await startTestCloud()
  await signIn()
  const gone = world.people.get(MANY_PHOTOS)!
  // Removed before the page opens, so that the load fails with nothing known of the person, the
  // case in which `failure` is set.
  world.step(() => world.people.remove(gone.id))
  const person = open('/personal', MANY_PHOTOS)
  await expect.poll(() => person.failure.value?.message).toBe('用户不存在')
  world.step(() => world.people.put(gone.id, gone))
  await person.load()
  expect(person.failure.value).toBeNull()
  expect(person.user.value?.nickname).toBe(inChinese(gone.nickname))
  person.dispose()
})

test('a link names the tab; each tab that shows is counted; the page leaves nothing open', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  // Taken before the page opens, to compare with once page and controller are disposed.
  const standing = Controller.open
  const person = open(`/personal?id=${MANY_PHOTOS}&subpage=guard&scene=守护榜`)
  // The newest event comes first, so after the switch '关系' stands before '守护'.
  const newest = (count: number) => trackedEvents.value.slice(0, count).map(({ properties }) => properties)
  const shown = (subpage_name: string) => ({ enter_type: '守护榜', user_id: MANY_PHOTOS, subpage_name })
  await expect.poll(() => newest(1)).toEqual([shown('守护')])
  person.sections.tabs.select(2)
  expect(newest(2)).toEqual([shown('关系'), shown('守护')])
  person.page.dispose()
  person.dispose()
  expect(Controller.open).toBe(standing)
})
