import { ServiceAccount } from '../../src/models/im'
import { int } from '../../src/models/Model'
import { SystemNotice } from '../../src/models/messages'
import { VipCardBenefitModel, VipCardModel } from '../../src/models/vip'
import { answer, type Subject } from '../http'
import { sayFrom } from '../messages/say'
import type { Emblem } from '../pictures/emblems'
import { later } from '../residents/later'
import { forAll, say } from '../texts'
import type { World } from '../World'
import { memberships } from './packages'

declare module '../residents/later' {
  interface Deeds {
    renewVip: { person: number; until: number }
  }
}

// All of them hold: letters, greetings, comments and draws ask whether one is a member.
const BENEFITS: readonly [emblem: Emblem, title: string, text: string][] = [
  ['heart', '更多缘分', '每天多几次缘分速配'],
  ['pen', '更多热气球', '每天多收、多升、多回几封信'],
  ['bubble', '畅快评论', '广场评论不再限次数'],
  ['phone', '更多新朋友', '打招呼的人数翻倍'],
  ['gift', '会员标志', '名字旁边亮起 VIP'],
]

/** Adds to what is left of a membership, and tells the person wherever they are. */
export function extendVip(world: World, person: number, months: number, renews: boolean) {
  const { vipUntil, renewsVip = false } = world.people.get(person)!
  const end = new Date(Math.max(vipUntil, Date.now()))
  const day = end.getDate()
  end.setMonth(end.getMonth() + months)
  if (end.getDate() !== day) end.setDate(0) // a shorter month ends with its last day
  const until = end.getTime()
  world.people.change(person, { vipUntil: until, renewsVip: renews || renewsVip })
  if (renews || renewsVip) later(world, until - Date.now(), 'renewVip', { person, until })
  const notice = SystemNotice.of({
    title: forAll('会员已开通'),
    desc: forAll('更多缘分和新朋友，从现在开始'),
    extra: { business_type: 2, vip_type: 1, expire_timestamp: until },
  })
  sayFrom(world, ServiceAccount.system, person, 'system_notice', notice)
}

export const vip: Subject = {
  deeds: {
    renewVip(world, { person, until }) {
      if (world.people.get(person)?.vipUntil === until) extendVip(world, person, 1, true)
    },
  },

  serve(api) {
    api.get('/v1/user/chat_card/entitlementsv2', { scene_type: int }, (me) =>
      answer(
        VipCardModel.of({
          expiration: me.vipUntil,
          entitlements: BENEFITS.map(([emblem, title, desc]) =>
            VipCardBenefitModel.of({ title: say(title), desc: say(desc), icon: `cloud:/pictures/tile/${emblem}.svg` }),
          ),
          products: memberships.map(({ product }) =>
            product.with({
              priceDescription: say(product.priceDescription),
              extra: { ...product.extra, product_description: say(String(product.extra?.product_description)) },
            }),
          ),
        }),
      ),
    )
  },
}
