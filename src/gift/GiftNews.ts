import { find } from '../core/services'
import type { Payload } from '../im/payloadOf'
import { SendGiftInfo } from '../models/gift'
import type { ImMessage } from '../models/im'
import { updateDiamondBalance } from '../wallet/updateDiamondBalance'

/** Gifts bring diamonds to whoever gets them, in a chat and in a room: the balance shows them wherever the person is. */
export class GiftNews {
  constructor(hub = find('ImMessageHub')) {
    hub.register({ cmds: ['give_gift', 'room_give_gift'], onNewMessage: this.hear })
  }

  private hear = (_: ImMessage, { data }: Payload) => {
    const me = find('UserStore').userId
    if (SendGiftInfo.fromJson(data).receivers?.some(({ userId }) => userId === me)) updateDiamondBalance()
  }
}
