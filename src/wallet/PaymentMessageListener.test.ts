/*
 * Sends payment notices through the hub to a `PaymentMessageListener` and checks what they change
 * in the user store and what is reported to the tracking. Storage, hub and user store are set up
 * before each test, and the listener registers itself by being created.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { setStorage } from '../core/LocalStore'
import { cancelDebounce } from '../core/throttle'
import * as tracking from '../core/tracking'
import { provideUserStore, type UserStore } from '../core/UserStore'
import { ImMessageHub } from '../im/ImMessageHub'
import { ElementType, ImMessage, ServiceAccount } from '../models/im'
import { writeJson } from '../models/json'
import { FirstChargeProduct } from '../models/payment'
import { MineInfoModel, MineVipModel } from '../models/session'
import { MemoryBox } from '../platform/KeyValueBox'
import { PaymentMessageListener } from './PaymentMessageListener'

let hub: ImMessageHub
let user: UserStore

beforeEach(() => {
  setStorage(new MemoryBox())
  hub = new ImMessageHub()
  user = provideUserStore()
  // The membership starts with `isContSub` 1, a field that the notices do not carry, so that the
  // tests see whether an update keeps it.
  user.mineInfo.showMeanwhile(MineInfoModel.of({ vip: MineVipModel.of({ isContSub: 1 }) }))
  new PaymentMessageListener(hub)
  // Vitest runs the returned function after the test: a balance refresh still waiting must not
  // fire during the next one.
  return () => cancelDebounce('refreshBalance')
})

const tell = (cmd: string, extra: object, sender: number = ServiceAccount.system) =>
  hub.dispatchMessage(
    ImMessage.of({ sender, elementType: ElementType.custom, data: writeJson({ cmd, data: { extra } }) }),
  )

test('a membership shows where the system tells of it, and nowhere else', () => {
  const vip = { business_type: 2, vip_type: 1, expire_timestamp: 5000 }
  // The first notice comes from account 5000, not from the system; the second has no `vip_type`.
  // Neither may change the membership, not even in part.
  tell('system_notice', vip, 5000)
  tell('system_notice', { ...vip, vip_type: undefined })
  expect(user.mineInfo.value?.vip).toMatchObject({ isVip: 0, isContSub: 1 })
  tell('system_notice', vip)
  expect(user.mineInfo.value?.vip).toMatchObject({ isVip: 1, expireTimestamp: 5000, isContSub: 1 })
})

test('the first top-up ends its offer, and advertisers hear of it once', () => {
  const track = vi.spyOn(tracking, 'trackFirstOrder')
  user.firstChargeOffer.change(new FirstChargeProduct())
  // 0 is no payment and must not use up the first time, 6 is reported, and 30 comes too late.
  for (const number of [0, 6, 30]) {
    tell('system_notice', { business_type: 1, currency_mark: 'CNY', currency_number: number })
  }
  expect(track.mock.calls).toEqual([['CNY', 6]])
  // Its `extra` is empty: the command alone ends the offer.
  tell('finish_first_charge_package', {})
  expect(user.firstChargeOffer.value).toBeNull()
})
