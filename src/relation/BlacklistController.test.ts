import { expect, onTestFinished, test } from 'vitest'
import { livedInId } from '../../cloud/people/seededPeople'
import { startTestCloud } from '../../testing/startTestCloud'
import { layers } from '../core/layers'
import { AppRequest } from '../net/AppRequest'
import { BlacklistController } from './BlacklistController'

test('only who is really forgiven leaves the list', async () => {
  const { world, signIn, origin } = await startTestCloud()
  await signIn({ id: livedInId })
  const blacklist = new BlacklistController()
  onTestFinished(() => blacklist.dispose())
  await blacklist.users.loadMore()
  const { userId } = blacklist.users.loadedItems.value[0]!

  const forgive = async (isSure?: boolean) => {
    const done = blacklist.forgive(userId)
    layers.peek().at(-1)!.close(isSure)
    await done
    const isListed = blacklist.users.loadedItems.value.some((user) => user.userId === userId)
    return [isListed, world.blocks.has([livedInId, userId])]
  }
  expect(await forgive(false)).toEqual([true, true])
  expect(await forgive()).toEqual([true, true])
  AppRequest.init({ baseURL: 'http://localhost:1', timeout: 100 })
  expect(await forgive(true)).toEqual([true, true])
  AppRequest.init({ baseURL: origin })
  expect(await forgive(true)).toEqual([false, false])
})
