import { randomUUID } from 'node:crypto'
import { ServiceAccount } from '../../src/models/im'
import { int } from '../../src/models/Model'
import { SystemNotice } from '../../src/models/systemNotice'
import { VipCardBenefitModel, VipCardModel } from '../../src/models/vip'
import { sayFrom } from '../messages/say'
import type { Emblem } from '../pictures/emblems'
import { later } from '../residents/later'
import { answer, type CloudModule } from '../server/http'
import { type CloudText, tr, trForAll } from '../texts'
import { DAY_MS } from '../time'
import type { World } from '../World'
import { memberships } from './packages'

// Membership: what it brings, and its renewal each month.

declare module '../residents/later' {
  interface Deeds {
    /** `day` is that of the month on which it began. */
    renewVip: { person: number; until: number; day?: number }
  }
}

// Each of these is true in the code: balloons, greetings, comments and matches have other limits for members.
const BENEFITS: readonly [emblem: Emblem, title: CloudText, text: CloudText][] = [
  ['heart', '更多缘分', '每天多几次缘分速配'],
  ['balloon', '更多热气球', '每天多收、多升、多回几封信'],
  ['bubble', '畅快评论', '广场评论不再限次数'],
  ['people', '更多新朋友', '打招呼的人数翻倍'],
  ['gift', '会员标志', '名字旁边亮起 VIP'],
]

/**
 * Adds months to a membership, and tells the person. `renewing` is the number of an order that renews itself, which can
 * be ended on its payment page. It ends on this `day` of the month, or on the last one of a shorter month.
 */
export function extendVip(world: World, person: number, months: number, renewing: string | null, day?: number) {
  const { vipUntil, renewsVip = false } = world.people.get(person)!
  const end = new Date(Math.max(vipUntil, Date.now()))
  const lastDay = day ?? end.getDate()
  end.setMonth(end.getMonth() + months, 1)
  end.setDate(Math.min(lastDay, new Date(end.getFullYear(), end.getMonth() + 1, 0).getDate()))
  const until = end.getTime()
  const renews = renewing !== null || renewsVip
  world.people.change(person, { vipUntil: until, renewsVip: renews })
  if (renews) later(world, until - Date.now(), 'renewVip', { person, until, day: lastDay })
  const notice = SystemNotice.of({
    title: trForAll('会员已开通'),
    desc: trForAll('更多缘分和新朋友，从现在开始'),
    ...(renewing && { jumpLink: `cloud:/outside/payer/${renewing}`, jumpLinkDesc: trForAll('管理自动续费') }),
    extra: { business_type: 2, vip_type: 1, expire_timestamp: until },
  })
  sayFrom(world, ServiceAccount.system, person, 'system_notice', notice)
}

export const vip: CloudModule = {
  deeds: {
    renewVip(world, { person, until, day }) {
      const { vipUntil, renewsVip } = world.people.get(person)!
      if (vipUntil !== until || !renewsVip) return
      const paid = world.orders.values({ fits: (order) => order.person === person && order.renews && !!order.paidAt })
      const last = paid.toSorted((one, other) => one.at - other.at).at(-1)
      if (!last) return // nobody pays for it
      const number = randomUUID()
      world.orders.put(number, { ...last, at: Date.now(), paidAt: Date.now() })
      // One that comes days late begins anew: the time between was not paid for.
      extendVip(world, person, last.months, number, Date.now() - until < DAY_MS ? day : undefined)
    },
  },

  serve(api) {
    api.get('/v1/user/chat_card/entitlementsv2', { scene_type: int }, (me) =>
      answer(
        VipCardModel.whole({
          expiration: me.vipUntil,
          helpLink: undefined,
          entitlements: BENEFITS.map(([emblem, title, desc]) =>
            VipCardBenefitModel.whole({
              title: tr(title),
              desc: tr(desc),
              icon: `cloud:/pictures/tile/${emblem}.webp`,
            }),
          ),
          products: memberships.map(({ product }) => product),
        }),
      ),
    )
  },
}
