import { find } from '../core/services'
import type { Payload } from '../im/payloadOf'
import { SendGiftInfo } from '../models/gift'
import type { ImMessage } from '../models/im'
import { updateDiamondBalance } from '../wallet/updateDiamondBalance'

/** Updates the balance when the person gets a gift, in a chat or in a room: gifts bring diamonds. */
export class GiftMessageListener {
  constructor(hub = find('ImMessageHub')) {
    hub.register({ cmds: ['give_gift', 'room_give_gift'], onNewMessage: this.onMessage })
  }

  private onMessage = (_: ImMessage, { data }: Payload) => {
    const me = find('UserStore').userId
    if (SendGiftInfo.fromJson(data).receivers?.some(({ userId }) => userId === me)) updateDiamondBalance()
  }
}
