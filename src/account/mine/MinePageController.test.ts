/*
 * Checks what `MinePageController` reports to the statistics and how a pull refreshes the balance,
 * against a test cloud with a signed-in person who has 70 diamonds.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../../testing/startTestCloud'
import { provide } from '../../core/services'
import { trackedEvents } from '../../core/tracking'
import { BackpackRedDot } from '../../wallet/BackpackRedDot'
import { MinePageController } from './MinePageController'

async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn({ diamonds: 70 })
  // Has to be provided before the controller is built, whose fields look it up at once.
  provide('BackpackRedDot', new BackpackRedDot())
  // Emptied just before the controller exists, so that events from its construction on are counted
  // and earlier ones are not.
  trackedEvents.value = []
  const mine = new MinePageController()
  onTestFinished(() => mine.dispose())
  return { ...cloud, me, mine }
}

const shownSections = () => trackedEvents.value.map(({ properties }) => properties.subpage_name)

test('each look at the page tells which section is in view, once', async () => {
  const { mine } = await start()
  mine.onShown()
  mine.profile.tabs.select(2)
  mine.onShown()
  expect(shownSections()).toEqual(['关系', '关系', '动态'])
})

test('pulled down, the page asks what changed elsewhere; a late answer never reaches the next account', async () => {
  const { mine, me, user, world, hold } = await start()
  await mine.onPulledDown()
  expect(user.diamonds.value).toBe(70)
  world.step(() => world.people.change(me.id, { diamonds: 5 }))
  await mine.onPulledDown()
  expect(user.diamonds.value).toBe(5)

  // The balance request is held while the session is cleared, so its answer arrives with nobody
  // signed in. It must leave the balance null.
  const release = hold('/api/v1/wallet/balance')
  const pulled = mine.onPulledDown()
  user.clearSession()
  release()
  await pulled
  expect(user.diamonds.value).toBeNull()
})
