/*
 * Follows one person through a post and a gift, and checks the daily task and the experience that
 * result. All steps go through the app's client functions against a test cloud.
 */
import { expect, test } from 'vitest'
import { fetchSelfInfo } from '../../src/account/accountApi'
import { givePrivateGift } from '../../src/gift/giftApi'
import { fetchTaskList } from '../../src/mission/missionApi'
import { TaskStatus } from '../../src/models/mission'
import { createMoment } from '../../src/moment/momentApi'
import { startTestCloud } from '../../testing/startTestCloud'
import { giftById } from '../gifts/giftCatalogue'
import { residentIds } from './seededPeople'

test('who shares a day and gives grows by it, and has done the task of the day', async () => {
  const { signIn } = await startTestCloud()
  const castle = giftById(12)!
  // Has exactly the price of one castle, so the gift below can be paid.
  await signIn({ diamonds: castle.price })
  const sharing = async () => (await fetchTaskList()).data!.dailyTasks.find(({ title }) => title === '发布一条动态')
  expect(await sharing()).toMatchObject({ progress: 0, status: TaskStatus.notCompleted })
  await createMoment('今天的云', [])
  expect(await sharing()).toMatchObject({ progress: 1, status: TaskStatus.canReceive })
  await givePrivateGift(residentIds[6]!, castle, 1)
  // 525 points at 120 a level are 4.375, rounded down to level 4; level 5 would need 600.
  expect((await fetchSelfInfo()).data).toMatchObject({ exp: 525, level: 4 })
})
