import { chatKinds, type DataOf, isOpenCmd, type OpenCmd, RoomInvite, SayHiKind } from '../../src/models/chatKinds'
import { isObject } from '../../src/models/fieldTypes'
import { readJson, writeJson } from '../../src/models/json'
import { roomInfoOf } from '../rooms/records'
import type { World } from '../World'

/** What the other person gets of a custom message; null: people may not write that. */
export function cleanCustomMessage(world: World, text: string): string | null {
  try {
    const payload = readJson(text)
    if (!isObject(payload) || !isOpenCmd(payload.cmd)) return null
    const { cmd } = payload
    const data = rewrites[cmd](chatKinds[cmd].data.fromJson(payload.data ?? {}) as never, world)
    return data ? writeJson({ cmd, data }) : null
  } catch {
    return null
  }
}

type Rewrite<C extends OpenCmd> = (data: DataOf<C>, world: World) => DataOf<C> | null

const isOwnPicture = (path: string) => path.startsWith('assets/')
const GREETINGS: readonly unknown[] = [SayHiKind.balloon, SayHiKind.greeting, SayHiKind.fateGreeting]

/**
 * Kinds of messages that people write, each with what the other person gets of it: no picture from another host, which
 * would learn who looks at it, and no wrong name for a room. Null refuses the message.
 */
const rewrites: { readonly [C in OpenCmd]: Rewrite<C> } = {
  accessory_text(greeting) {
    const { text, type, leftCornerIcon, rightCornerIcon } = greeting
    const isFine = text && GREETINGS.includes(type) && isOwnPicture(leftCornerIcon) && isOwnPicture(rightCornerIcon)
    return isFine ? greeting.with({ accessory: null }) : null
  },
  room_invite({ room }, world) {
    const known = world.rooms.get(room?.roomId ?? 0)
    return known ? RoomInvite.whole({ room: roomInfoOf(known) }) : null
  },
  game_room_invite: (invite) => (isOwnPicture(invite.gameIcon) ? invite : null),
  sound_card_like: (nothing) => nothing,
}
