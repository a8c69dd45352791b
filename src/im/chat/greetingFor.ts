import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { AccessoryText, SayHiKind, sayHiKindFromValue } from '../../models/chatKinds'
import type { ImMessage } from '../../models/im'
import { isObject } from '../../models/kinds'
import { payloadOf } from '../payloadOf'

const DAY_MS = 24 * 3_600_000

/** A chat that was opened from there greets in its way. */
export const FATE_SCENE = '缘分速配'

interface Place {
  scene: string | null
  /** The message before it; null: nobody has written yet. */
  before: ImMessage | null
  ownId: number
}

/** What the first words to a stranger become: a text with signs at its corners. */
export function greetingFor(text: string, { scene, before, ownId }: Place): AccessoryText {
  const answered = before && before.sender !== ownId ? kindsIn(before) : null
  const isToBalloon = answered?.type === SayHiKind.balloon && answered.toType !== SayHiKind.balloon
  if (isToBalloon) trackEvent('hot_balloon_chat_auto_reply')
  else if (answered?.type === SayHiKind.fateGreeting && answered.isFirst) trackEvent('fate_message_reply')

  const isBalloonYoung = isToBalloon && Date.now() - before!.time < DAY_MS
  const type = isBalloonYoung ? SayHiKind.balloon : scene === FATE_SCENE ? SayHiKind.fateGreeting : SayHiKind.greeting
  return AccessoryText.of({
    text: text || tr('向你打招呼'),
    type,
    toType: answered?.toType ?? null,
    isFirstManualMsg: !before,
    ...cornersOf(type),
  })
}

/** What a message was as a greeting, and what that one answered. */
function kindsIn(message: ImMessage) {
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
