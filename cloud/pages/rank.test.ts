/*
 * Checks the two places where the rank shows a face: the room configuration with yesterday's
 * leader, across a change of the clocks, and the page, which must not load uploads in full size.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { fetchRoomConf } from '../../src/room/roomApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { giftCatalogue } from '../gifts/giftCatalogue'
import { giveGift } from '../gifts/giveGift'
import { addPerson } from '../people/people'

test('the face of yesterday’s first is that of its whole day, also when the clocks have changed since', async () => {
  // The zone comes before the time, because a date text without an offset is read as local time.
  // New York's clocks go forward in the night after this evening. A midnight reckoned with the new
  // offset would fall at 23:00 of the old time, and the gift of 23:30 would be missing from
  // yesterday.
  vi.stubEnv('TZ', 'America/New_York')
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-03-13T23:30') })
  onTestFinished(() => {
    vi.useRealTimers()
    vi.unstubAllEnvs()
  })
  const { world, signIn, origin } = await startTestCloud()
  const me = await signIn({ diamonds: 1_000_000 })
  const avatar = `${origin}/pictures/loved.svg`
  const gift = giftCatalogue.toSorted((one, other) => other.price - one.price)[0]!
  world.step(() => {
    const { id } = addPerson(world, { nickname: '梅', isRegistered: true, avatar })
    giveGift(world, { from: me.id, to: id, gift, count: 10 })
  })
  vi.setSystemTime(new Date('2027-03-14T12:00'))
  expect((await fetchRoomConf()).data?.yesterdayTop1Avatar).toBe(avatar)
})

test('the rank shows faces in a small form: drawn whole, an upload may take all memory', async () => {
  const { world, signIn, origin } = await startTestCloud()
  const me = await signIn({ diamonds: 1_000_000 })
  const avatar = 'cloud:/files/media/app/image/0123'
  world.step(() => {
    const { id } = addPerson(world, { nickname: '梅', isRegistered: true, avatar })
    giveGift(world, { from: me.id, to: id, gift: giftCatalogue[0]!, count: 10 })
  })
  const page = await (await fetch(`${origin}/pages/rank`)).text()
  // The pattern collects each quoted value that contains the picture's path. In the line after it,
  // a quote directly behind the name would mean the address of the whole file.
  expect(page.match(/"[^"]*image\/0123[^"]*"/g)).toContainEqual(expect.stringContaining('/thumbnail/'))
  expect(page).not.toContain('image/0123"')
})
