import { CheckinInfo, SigningModel } from '../../src/models/mission'
import { moveDiamonds } from '../money/moveDiamonds'
import { addExperience } from '../people/addExperience'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import { dayOf } from '../time'

declare module '../World' {
  interface World {
    /** The last day on which a person checked in, and how many days in a row that made. */
    checkIns: Table<{ day: number; streak: number }>
  }
}

/** Diamonds for each day of the week. */
const REWARDS = [5, 5, 10, 10, 15, 15, 50]

const week = REWARDS.map((diamondAmount, at) => CheckinInfo.of({ day: at + 1, diamondAmount }))

/** The daily check-in: diamonds for coming back every day. */
export const checkIn: CloudModule = {
  tables: ['checkIns'],

  serve(api, world) {
    const stateOf = (id: number) => {
      const last = world.checkIns.get(id)
      const isDone = last?.day === dayOf()
      const streak = last && last.day >= dayOf() - 1 ? last.streak : 0
      return { isDone, streak, at: (isDone ? streak - 1 : streak) % REWARDS.length }
    }

    api.get('/v1/task/checkin/info', {}, (me) => {
      const { isDone, streak, at } = stateOf(me.id)
      const info = { todayFinished: isDone, todayCheckinDay: at + 1, checkinInfos: week, continuousDays: streak }
      return answer(SigningModel.whole(info))
    })

    api.post('/v1/task/checkin', {}, (me) => {
      const { isDone, streak, at } = stateOf(me.id)
      if (isDone) return refuse('今天已经签到过了')
      world.checkIns.put(me.id, { day: dayOf(), streak: streak + 1 })
      moveDiamonds(world, me.id, REWARDS[at]!, 'checkIn')
      addExperience(world, me.id, REWARDS[at]!)
      return answer({ diamond_amount: REWARDS[at] })
    })
  },
}
