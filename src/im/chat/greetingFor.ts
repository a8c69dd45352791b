import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { AccessoryText, SayHiKind, sayHiKindFromValue } from '../../models/chatKinds'
import { isObject } from '../../models/fieldTypes'
import type { ImMessage } from '../../models/im'
import { serverNow } from '../../platform/serverClock'
import { payloadOf } from '../payloadOf'

const DAY_MS = 24 * 3_600_000

/** The `scene` of chats that fate matching has opened: they greet with a kind of their own. */
export const FATE_SCENE = '缘分速配'

interface Context {
  scene: string | null
  /** The message before the greeting; null: nobody has written yet. */
  before: ImMessage | null
  ownId: number
}

/** Turns a first text to a stranger into a greeting: a text with icons at its corners. */
export function greetingFor(text: string, { scene, before, ownId }: Context): AccessoryText {
  const answered = before && before.sender !== ownId ? greetingIn(before) : null
  const isToBalloon = answered?.type === SayHiKind.balloon && answered.toType !== SayHiKind.balloon
  if (isToBalloon) trackEvent('hot_balloon_chat_auto_reply')
  else if (answered?.type === SayHiKind.fateGreeting && answered.isFirst) trackEvent('fate_message_reply')

  const isBalloonNew = isToBalloon && serverNow() - before!.time < DAY_MS
  const type = isBalloonNew ? SayHiKind.balloon : scene === FATE_SCENE ? SayHiKind.fateGreeting : SayHiKind.greeting
  return AccessoryText.of({
    text: text || tr('向你打招呼'),
    type,
    toType: answered?.toType ?? null,
    isFirstManualMsg: !before,
    ...cornersOf(type),
  })
}

/** The kind of greeting that a message was, and the kind that it answered. */
function greetingIn(message: ImMessage) {
  const { data } = payloadOf(message)
  const read = isObject(data) ? data : {}
  return {
    type: sayHiKindFromValue(read.type),
    toType: sayHiKindFromValue(read.to_type),
    isFirst: read.is_first_manual_msg === true,
  }
}

const cornersOf = (type: SayHiKind) => {
  const [left, right] = type === SayHiKind.balloon ? ['balloon_left', 'balloon_right'] : ['hi', 'hi']
  return {
    leftCornerIcon: `assets/icons/im/corner_${left}.png`,
    rightCornerIcon: `assets/icons/im/corner_${right}.png`,
  }
}
