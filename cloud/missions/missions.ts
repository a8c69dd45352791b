/*
 * Lists the tasks with a person's progress and pays out the rewards. Progress isn't stored here:
 * each request counts it anew from the person's record and from tables such as greetings or voice
 * cards, and statusOf turns the count into a status. What this module keeps for itself is the
 * receipt in paidTasks, whose day lets a daily task be claimed again tomorrow but a one-time task
 * only once. Both routes build their items through itemFor, so a claim is judged by the same
 * status that the list shows.
 */
import { int } from '../../src/models/Model'
import { MissionItemModel, MissionModel, TaskStatus } from '../../src/models/mission'
import { countSentToday } from '../gifts/givenGifts'
import { listById } from '../listById'
import { countMomentsToday } from '../moments/moments'
import { moveDiamonds } from '../money/moveDiamonds'
import { addExperience } from '../people/addExperience'
import { countFollows } from '../people/followAndBlock'
import type { Person } from '../people/people'
import type { Emblem } from '../pictures/emblems'
import { timeInRoomsToday } from '../rooms/timeInRooms'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import { type CloudText, tr } from '../texts'
import { dayOf } from '../time'
import type { World } from '../World'

// Tasks that earn diamonds, once or every day.

type Receipt = [person: number, task: number, day: number]

declare module '../World' {
  interface World {
    /** When a reward was paid. Tasks that can be done only once have the day 0. */
    paidTasks: Table<number, Receipt>
  }
}

/**
 * A task is done once countDone reaches steps; it may return more, since itemFor caps it.
 */
interface Task {
  id: number
  title: CloudText
  description: CloudText
  emblem: Emblem
  diamonds: number
  steps: number
  link: string
  isDaily?: boolean
  /** How many of the steps somebody has done. */
  countDone(world: World, me: Readonly<Person>): number
  /** What they have handed in still waits for a review. */
  isInReview?(world: World, me: Readonly<Person>): boolean
}

/**
 * Keys of greetings run person, time, receiver, so starting at local midnight skips the earlier
 * days. The set counts receivers, not greetings: three hellos to one person make 1.
 */
function greetedToday(world: World, me: Readonly<Person>): number {
  const greeted = world.greetings.keys({ under: [me.id], from: [me.id, new Date().setHours(0, 0, 0, 0), 0] })
  return new Set(greeted.map(([, , to]) => to)).size
}

const TASKS: Readonly<Record<number, Omit<Task, 'id'>>> = {
  1: {
    title: '写一句个性签名',
    description: '让大家先认识你',
    emblem: 'pen',
    diamonds: 10,
    steps: 1,
    link: 'pelmo://settingMineInfo',
    countDone: (_, me) => (me.intro ? 1 : 0),
  },
  2: {
    title: '上传三张封面图片',
    description: '照片多的人，更容易被找到',
    emblem: 'camera',
    diamonds: 20,
    steps: 3,
    link: 'pelmo://settingMinePhotos',
    countDone: (_, me) => me.album.length,
  },
  3: {
    title: '绑定手机号',
    description: '换了手机也不会丢',
    emblem: 'phone',
    diamonds: 20,
    steps: 1,
    link: 'pelmo://safeSetting',
    countDone: (_, me) => (me.phone ? 1 : 0),
  },
  4: {
    title: '关注五个人',
    description: '他们的动态会出现在广场',
    emblem: 'heart',
    diamonds: 15,
    steps: 5,
    link: 'pelmo://main?subPage=home',
    countDone: (world, me) => countFollows(world, me.id).followingCount,
  },
  5: {
    title: '发布一条动态',
    description: '今天有什么想说的？',
    emblem: 'bubble',
    diamonds: 5,
    steps: 1,
    link: 'pelmo://publishMoment',
    isDaily: true,
    countDone: (world, me) => countMomentsToday(world, me.id),
  },
  6: {
    title: '送出三份礼物',
    description: '谢谢陪你说话的人',
    emblem: 'gift',
    diamonds: 10,
    steps: 3,
    link: 'pelmo://main?subPage=party',
    isDaily: true,
    countDone: (world, me) => countSentToday(world, me.id),
  },
  7: {
    title: '录制声音名片',
    description: '说十秒话，让别人先听见你',
    emblem: 'mic',
    diamonds: 20,
    steps: 1,
    link: 'pelmo://soundCard',
    // A card that still waits counts as 0 steps; otherwise statusOf would find the task done
    // before it asks about the review.
    countDone: (world, me) => (world.soundCards.get(me.id) && !isHeardLater(world, me) ? 1 : 0),
    isInReview: isHeardLater,
  },
  8: {
    title: '写下三条评论',
    description: '有人在等你的回应',
    emblem: 'pen',
    diamonds: 5,
    steps: 3,
    link: 'pelmo://main?subPage=moments',
    isDaily: true,
    // A day without comments has no entry and counts as 0.
    countDone: (world, me) => world.commentsADay.get([me.id, dayOf()]) ?? 0,
  },
  9: {
    title: '和三个新朋友打招呼',
    description: '从一句你好开始',
    emblem: 'heart',
    diamonds: 5,
    steps: 3,
    link: 'pelmo://main?subPage=home',
    isDaily: true,
    countDone: greetedToday,
  },
  10: {
    title: '在派对房待十分钟',
    description: '听一听，也可以上麦聊',
    emblem: 'headphones',
    diamonds: 10,
    steps: 10,
    link: 'pelmo://main?subPage=party',
    isDaily: true,
    // Milliseconds become whole minutes, rounded down: 9 minutes 59 seconds still give 9 of the 10
    // steps.
    countDone: (world, me) => Math.floor(timeInRoomsToday(world, me.id) / 60_000),
  },
}

const tasks = listById(TASKS, (id, task): Task => ({ id, ...task }))

/** Their voice card waits for its review. */
function isHeardLater(world: World, me: Readonly<Person>) {
  return world.soundCards.get(me.id)?.isInReview ?? false
}

/** Worlds count tasks from 0. */
const receipt = (me: Readonly<Person>, task: Task): Receipt => [me.id, task.id - 1, task.isDaily ? dayOf() : 0]

/**
 * The receipt comes first, because progress can fall after the payment: someone who later clears
 * their bio is back at 0 of 1 but stays completed. The review matters only while the steps aren't
 * reached.
 */
function statusOf(world: World, me: Readonly<Person>, task: Task, progress: number) {
  if (world.paidTasks.has(receipt(me, task))) return TaskStatus.completed
  if (progress >= task.steps) return TaskStatus.canReceive
  return task.isInReview?.(world, me) ? TaskStatus.reviewing : TaskStatus.notCompleted
}

function itemFor(world: World, me: Readonly<Person>, task: Task): MissionItemModel {
  // Seven photos show as 3 of 3. The cap can't change the status, which only needs progress to
  // reach steps.
  const progress = Math.min(task.steps, task.countDone(world, me))
  return MissionItemModel.whole({
    id: task.id,
    icon: `cloud:/pictures/tile/${task.emblem}.webp`,
    title: tr(task.title),
    description: tr(task.description),
    diamondAmount: task.diamonds,
    status: statusOf(world, me, task, progress),
    progress,
    fullProgress: task.steps,
    deeplink: task.link,
  })
}

export const missions: CloudModule = {
  tables: ['paidTasks'],

  serve(api, world) {
    api.get('/v1/task/list', {}, (me) => {
      // One-time tasks leave isDaily out, and Boolean turns that undefined into false so that they
      // match.
      const items = (isDaily: boolean) =>
        tasks.filter((task) => Boolean(task.isDaily) === isDaily).map((task) => itemFor(world, me, task))
      return answer(MissionModel.of({ newbieTasks: items(false), dailyTasks: items(true) }))
    })

    api.post('/v1/task/reward/receive', { task_id: int }, (me, { taskId }) => {
      const task = tasks.find(({ id }) => id === taskId)
      const status = task && itemFor(world, me, task).status
      // An unknown id leaves status undefined and gets the same refusal as an unfinished task.
      if (!task || status !== TaskStatus.canReceive)
        return refuse(status === TaskStatus.completed ? '奖励已经领取过了' : '任务还没有完成')
      // The receipt has the key that statusOf looks up, so the next claim finds the task completed
      // and is refused. The stored time plays no part in that check.
      world.paidTasks.put(receipt(me, task), Date.now())
      moveDiamonds(world, me.id, task.diamonds, 'task')
      addExperience(world, me.id, task.diamonds)
      return answer({ diamond_amount: task.diamonds })
    })
  },
}
