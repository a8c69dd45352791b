/*
 * Runs one unblock through four outcomes against a test cloud: refused, dismissed, confirmed while
 * the server is out of reach, and confirmed with it back. All four use the same blocked user, so
 * the one that succeeds has to come last.
 */
import { expect, onTestFinished, test } from 'vitest'
import { livedInId } from '../../cloud/people/seededPeople'
import { startTestCloud } from '../../testing/startTestCloud'
import { layers } from '../core/layers'
import { AppRequest } from '../net/AppRequest'
import { BlacklistController } from './BlacklistController'

test('only who is really unblocked leaves the list', async () => {
  const { world, signIn, origin } = await startTestCloud()
  await signIn({ id: livedInId })
  const blacklist = new BlacklistController()
  onTestFinished(() => blacklist.dispose())
  await blacklist.users.loadMore()
  const { userId } = blacklist.users.loadedItems.value[0]!

  // Returns whether the list still shows the user and whether the cloud still has the block: the
  // two have to agree each time.
  const unblock = async (isSure?: boolean) => {
    const done = blacklist.unblock(userId)
    // The dialog has to be answered before `done` is awaited, since `unblock` waits for it.
    layers.peek().at(-1)!.close(isSure)
    await done
    const isListed = blacklist.users.loadedItems.value.some((user) => user.userId === userId)
    return [isListed, world.blocks.has([livedInId, userId])]
  }
  expect(await unblock(false)).toEqual([true, true])
  expect(await unblock()).toEqual([true, true])
  AppRequest.init({ baseURL: 'http://localhost:1', timeout: 100 })
  expect(await unblock(true)).toEqual([true, true])
  AppRequest.init({ baseURL: origin })
  expect(await unblock(true)).toEqual([false, false])
})
