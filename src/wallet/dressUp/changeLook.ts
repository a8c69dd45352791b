/*
 * Sends a change of look to the server and, once that is done, writes it into the user store and
 * tells other tabs.
 */
import { find } from '../../core/services'
import { tellOtherTabs } from '../../core/upToDate'
import { DressupKind } from '../../models/shop'
import { whenDone } from '../../net/whenDone'
import { useDressupProp } from './shopApi'

/** Puts something on, or takes it off, and shows it wherever the person is seen on this device. */
export const changeLook = (kind: number, id: number, isOn: boolean) =>
  whenDone(useDressupProp(kind, id, isOn), () => showLook(kind, id, isOn))

function showLook(kind: number, id: number, isOn: boolean) {
  const user = find('UserStore')
  const me = user.person(user.userId)
  // Taking the id out first keeps it from standing there twice: with [3, 5], putting on 5 gives
  // [3, 5], taking it off gives [3].
  const worn = (user.mineInfo.peek()?.medalIds ?? me.peek()?.medalIds ?? []).filter((one) => one !== id)
  const change =
    kind === DressupKind.avatarFrame
      ? { avatarFrameId: isOn ? id : 0 }
      : kind === DressupKind.chatBubble
        ? { chatBubbleId: isOn ? id : 0 }
        : { medalIds: isOn ? [...worn, id] : worn }
  // The person is kept in two places, and both must change or views would disagree.
  me.change(change)
  user.mineInfo.change(change)
  tellOtherTabs('backpack')
}
