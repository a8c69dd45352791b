import type { MessageKind } from '../kinds/MessageKind'
import { textKind } from '../kinds/textKind'
import { unknownKind } from '../kinds/unknownKind'

/** What a chat can show, in the order in which it is asked. */
export const chatMessageKinds: readonly MessageKind[] = [textKind, unknownKind]
