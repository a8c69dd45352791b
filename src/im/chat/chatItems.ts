import { emojiMatchItem } from '../kinds/emojiMatchItem'
import { gameInviteItem } from '../kinds/gameInviteItem'
import { giftItem } from '../kinds/giftItem'
import { greetingItem } from '../kinds/greetingItem'
import { imageItem } from '../kinds/imageItem'
import { levelNewsItem } from '../kinds/levelNewsItem'
import { levelUpItem } from '../kinds/levelUpItem'
import type { MessageItemBuilder } from '../kinds/MessageItemBuilder'
import { momentThanksItem } from '../kinds/momentThanksItem'
import { recalledItem } from '../kinds/recalledItem'
import { applyLetterItem, releaseLetterItem } from '../kinds/relationLetterItems'
import { inviteResultItem, releaseResultItem } from '../kinds/relationResultItems'
import { roomInviteItem } from '../kinds/roomInviteItem'
import { textItem } from '../kinds/textItem'
import { tipItem } from '../kinds/tipItem'
import { unknownItem } from '../kinds/unknownItem'
import { voiceItem } from '../kinds/voiceItem'
import { voiceLikeItem } from '../kinds/voiceLikeItem'

/** The kinds of messages that a chat shows. The first one whose `isOf` accepts a message draws it. */
export const chatItems: readonly MessageItemBuilder[] = [
  recalledItem,
  textItem,
  greetingItem,
  imageItem,
  voiceItem,
  giftItem,
  tipItem,
  roomInviteItem,
  gameInviteItem,
  momentThanksItem,
  voiceLikeItem,
  levelUpItem,
  levelNewsItem,
  inviteResultItem,
  releaseResultItem,
  applyLetterItem,
  releaseLetterItem,
  emojiMatchItem,
  unknownItem,
]
