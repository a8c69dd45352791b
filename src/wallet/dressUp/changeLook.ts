import { find } from '../../core/services'
import { tellOtherTabs } from '../../core/upToDate'
import { DressupKind } from '../../models/shop'
import { useDressupProp } from './shopApi'

/** Puts something on, or takes it off, and shows it wherever the person is seen on this device. */
export async function changeLook(kind: number, id: number, isOn: boolean) {
  const answer = await useDressupProp(kind, id, isOn)
  if (!answer.isSuccess) return answer
  const user = find('UserStore')
  const me = user.person(user.userId)
  const worn = (user.mineInfo.peek()?.medalIds ?? me.peek()?.medalIds ?? []).filter((one) => one !== id)
  const change =
    kind === DressupKind.avatarFrame
      ? { avatarFrameId: isOn ? id : 0 }
      : kind === DressupKind.chatBubble
        ? { chatBubbleId: isOn ? id : 0 }
        : { medalIds: isOn ? [...worn, id] : worn }
  me.change(change)
  user.mineInfo.change(change)
  tellOtherTabs('backpack')
  return answer
}
