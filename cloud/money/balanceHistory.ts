import { text } from '../../src/models/Model'
import { TopupRecordModel, WalletBalance } from '../../src/models/payment'
import { answer, type CloudModule } from '../server/http'
import { pageAfter } from '../server/pageAfter'
import { type CloudText, tr } from '../texts'
import type { Reason } from './moveDiamonds'

// The wallet: how many diamonds somebody has, and each change of that.

/** What the history of diamonds says for each reason. */
const REASONS: Readonly<Record<Reason, CloudText>> = {
  welcome: '新人礼物',
  checkIn: '每日签到',
  task: '任务奖励',
  fiveStars: '五星好评',
  giftSent: '送出礼物',
  giftReceived: '收到礼物',
  byHand: '系统调整',
  balloon: '放飞气球',
  kitchen: '表情厨房',
  relationSeat: '关系席位',
  shop: '购买装扮',
  topUp: '钻石充值',
  luckyTree: '幸运树水滴',
}

export const balanceHistory: CloudModule = {
  serve(api, world) {
    api.get('/v1/wallet/balance', {}, (me) => answer(WalletBalance.whole({ diamondBalance: me.diamonds })))

    api.get('/v1/wallet/balance/history', { last_id: text }, (me, { lastId }) => {
      const page = pageAfter(lastId, world.ledger, { under: [me.id] })
      const changes = page.items.map(({ reason, amount, at }, index) =>
        TopupRecordModel.whole({
          id: page.keys[index]![1],
          // A saved world may hold a reason that this version no longer knows.
          changeReason: tr(REASONS[reason] ?? '钻石变动'),
          changeAmount: amount,
          createTimestamp: at,
        }),
      )
      return answer({ change_list: changes, last_id: page.lastId })
    })
  },
}
