import { giftItem } from '../kinds/giftItem'
import { greetingItem } from '../kinds/greetingItem'
import { imageItem } from '../kinds/imageItem'
import type { MessageItemBuilder } from '../kinds/MessageItemBuilder'
import { recalledItem } from '../kinds/recalledItem'
import { textItem } from '../kinds/textItem'
import { tipItem } from '../kinds/tipItem'
import { unknownItem } from '../kinds/unknownItem'
import { voiceItem } from '../kinds/voiceItem'

/** What a chat can show: the first that a message is of draws it. */
export const chatItems: readonly MessageItemBuilder[] = [
  recalledItem,
  textItem,
  greetingItem,
  imageItem,
  voiceItem,
  giftItem,
  tipItem,
  unknownItem,
]
