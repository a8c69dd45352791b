/*
 * Derives a chat profile from `mineInfo` and hands it to the message service. A change of the
 * profile or of the connection leads to `tell`, which sends what is known at that moment.
 */
import { logError } from '../core/log'
import { onChange } from '../core/onChange'
import { effect, reactive } from '../core/reactive'
import { find } from '../core/services'
import { ImCode } from '../models/im'
import type { ChatProfile } from '../platform/messages/MessageService'

/** Tells the message service how others see the person in their recent chats, each time that it has changed. */
export function tellOwnProfile(): () => void {
  const [{ mineInfo }, im] = [find('UserStore'), find('ImManager')]
  const profile = reactive<ChatProfile | null>(null)

  async function tell() {
    // Profile and connection may come in either order: the first finds the other missing and stops
    // here, the second sends. A new connection after a break sends the profile again.
    const known = profile.peek()
    if (!known || !im.isConnected.peek()) return
    const { code, desc } = await im.ask((connection) => connection.setProfile(known))
    if (code !== ImCode.done) logError(`setSelfInfo failed: ${desc}`, 'IMSDK')
  }

  const ends = [
    effect(() => {
      const me = mineInfo.value
      profile.value = me && {
        nickname: me.nickname,
        avatar: me.avatar,
        signature: me.shortIntro,
        gender: me.gender,
        level: me.level ?? 0,
        birthday: Math.trunc(me.birthday / 1000),
      }
    }),
    onChange(profile, tell),
    onChange(im.isConnected, tell),
  ]
  return () => ends.forEach((end) => void end())
}
