/*
 * Follows the progress and status of two tasks by changing the world and then asking for the task
 * list as a client would. The first test moves a faked clock past midnight during a visit; the
 * second puts a voice card through different states of review.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { fetchTaskList } from '../../src/mission/missionApi'
import { TaskStatus } from '../../src/models/mission'
import { startTestCloud } from '../../testing/startTestCloud'
import { beginVisit, endVisit } from '../rooms/timeInRooms'

const task = async (title: string) => {
  const { newbieTasks, dailyTasks } = (await fetchTaskList()).data!
  return [...newbieTasks, ...dailyTasks].find((one) => one.title === title)
}

test('time in rooms counts while one is there, and begins anew at midnight', async () => {
  // Only Date is faked, so timers stay real and code that waits on them isn't stuck.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-30T23:50') })
  onTestFinished(() => void vi.useRealTimers())
  const { signIn, world } = await startTestCloud()
  const me = await signIn()
  const progressAt = async (time: string) => {
    vi.setSystemTime(new Date(time))
    return (await task('在派对房待十分钟'))?.progress
  }
  world.step(() => beginVisit(world, me.id))
  expect(await progressAt('2026-12-30T23:54:30')).toBe(4)
  // The visit goes on, but only the three minutes since midnight count for the new day.
  expect(await progressAt('2026-12-31T00:03')).toBe(3)
  world.step(() => endVisit(world, me.id))
  expect(await progressAt('2026-12-31T09:00')).toBe(3)
  world.step(() => beginVisit(world, me.id))
  // 3 minutes before the break and 8 after it make 11, which the task caps at its 10 steps.
  expect(await progressAt('2026-12-31T09:08')).toBe(10)
  expect(await task('在派对房待十分钟')).toMatchObject({ status: TaskStatus.canReceive })
})

test('a voice that was handed in waits until somebody has heard it', async () => {
  const { signIn, world } = await startTestCloud()
  const me = await signIn()
  const card = { id: 1, url: 'cloud:/voices/1.wav', seconds: 12, likedBy: [] }
  const status = async (review?: { isInReview?: boolean }) => {
    // Without an argument nothing is stored, so the first call sees a person who has no card.
    if (review) world.step(() => void world.soundCards.put(me.id, { ...card, ...review }))
    return (await task('录制声音名片'))?.status
  }
  expect(await status()).toBe(TaskStatus.notCompleted)
  expect(await status({ isInReview: true })).toBe(TaskStatus.reviewing)
  expect(await status({ isInReview: false })).toBe(TaskStatus.canReceive)
  // Those of the seeded people never waited.
  expect(await status({})).toBe(TaskStatus.canReceive)
})
