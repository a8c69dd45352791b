import { chatKinds, isChatCmd } from '../../src/models/chatKinds'
import { ElementType, ImCode, type ImMessage, ServiceAccount } from '../../src/models/im'
import { readJson } from '../../src/models/json'
import { isObject } from '../../src/models/kinds'
import type { Person } from '../people'
import { say } from '../texts'
import type { World } from '../World'

/** What was refused has changed nothing. Its words can be shown. */
export class Refused extends Error {
  constructor(
    desc = '',
    readonly code: number = ImCode.refused,
  ) {
    super(say(desc))
  }
}

/** Who may write to whom: the one place that says so. Throws for who may not. */
export function checkMayWriteTo(world: World, me: Readonly<Person>, peer: number) {
  if (me.teenLock) throw new Refused('青少年模式下无法发送消息')
  if (peer === ServiceAccount.customerService) return
  const other = world.people.get(peer)
  if (!other || other.destroyedAt !== null || Object.values<number>(ServiceAccount).includes(peer)) {
    throw new Refused('对方账号不存在')
  }
  if (world.blocks.has([me.id, peer])) throw new Refused('你已将对方拉黑，无法发送消息')
  if (world.blocks.has([peer, me.id])) throw new Refused('对方拒收了你的消息')
}

const LONGEST_TEXT = 4000
const LONGEST_SOUND = 60

/** What people may write to each other; all else is the service's. */
export function checkContent({ elementType, data, image, sound }: ImMessage) {
  const isFine =
    elementType === ElementType.text
      ? data !== '' && data.length <= LONGEST_TEXT
      : elementType === ElementType.custom
        ? data.length <= 2 * LONGEST_TEXT && isOpenKind(data)
        : elementType === ElementType.image
          ? isUploaded(image?.url)
          : elementType === ElementType.sound && isUploaded(sound?.url) && sound!.duration <= LONGEST_SOUND
  if (!isFine) throw new Refused()
}

const isUploaded = (url = '') => url.startsWith('cloud:/')

function isOpenKind(text: string): boolean {
  try {
    const payload = readJson(text)
    if (!isObject(payload) || !isChatCmd(payload.cmd)) return false
    const { writer, data: Data } = chatKinds[payload.cmd]
    ;new (Data as new (json: unknown) => unknown)(payload.data ?? {}) // throws for what it cannot read
    return writer === 'person'
  } catch {
    return false
  }
}
