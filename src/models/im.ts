import { enumValue, flag, int, list, Model, maybe, text, withDefault } from './Model'

/** What kind of content a message has. */
export const ElementType = { text: 1, custom: 2, image: 3, sound: 4 } as const

/** The user ids of accounts that write for the app. Nobody can sign in as one of them. */
export const ServiceAccount = { system: 1, interactions: 2, newcomers: 4, customerService: 100 } as const

export const isServiceAccount = (id: number) => Object.values<number>(ServiceAccount).includes(id)

/** The group of all signed-in people, for messages to everybody. */
export const GLOBAL_NOTICE_GROUP = 'prod_global_notice'

export const HISTORY_PAGE = 15
export const CONVERSATION_PAGE = 50

/** How long a message can be recalled, by the service's clock. */
export const RECALL_MS = 4 * 60_000

/** `url` begins with "/" while the picture is only on this device. */
export class ImImage extends Model('ImImage', { url: text, width: int, height: int }) {}

/** `duration` is in whole seconds. */
export class ImSound extends Model('ImSound', { url: text, duration: int }) {}

/** The state of a message that only this device has. */
type LocalStatus = 'sending' | 'failed' | 'tip'

/** A message in a chat or a group. */
export class ImMessage extends Model('ImMessage', {
  /** Chosen at random by the sender, and the same in every attempt to send it. */
  id: text,
  element_type: withDefault(int, ElementType.text),
  sender: int,
  /** The sender's name and picture when it was written. */
  nickname: text,
  avatar: text,
  /** 0 in a group. */
  receiver: int,
  group_id: text,
  /** In milliseconds, by the service's clock once it has the message. */
  time: int,
  /** The text, or the JSON text of a custom message: its `cmd` and `data`. */
  data: text,
  image: maybe(ImImage),
  sound: maybe(ImSound),
  /** In a group: facts about the sender, such as their level (`senderInfo.ts`). */
  cloud_custom_data: maybe(text),
  /** Its number in the reader's list on the service; 0 while the service does not have it. */
  number: int,
  /** The number of its last change in that list. */
  revision: int,
  /** Who recalled it; 0: nobody. */
  revoker: int,
  /** Null once the service has it. */
  status: enumValue<LocalStatus | null>(
    [
      ['sending', 'sending'],
      ['failed', 'failed'],
      ['tip', 'tip'],
    ],
    null,
  ),
  /** For messages that only this device has: the last number in the reader's list when it was written. */
  after: int,
}) {
  /** The other person, seen from `reader`. */
  peerOf(reader: number): number {
    return this.sender === reader ? this.receiver : this.sender
  }

  /** Its position in the chat. Messages that only this device has come right after the newest one of their time. */
  get place(): number {
    return this.number || this.after + 0.5
  }

  /**
   * The newer of two versions of a message; the service's one wins over a local one. When the reader has recalled their
   * own text, this device keeps it.
   */
  mergedWith(known: ImMessage | undefined, reader: number): ImMessage {
    if (!known) return this
    if (known.number > 0 && known.revision >= this.revision) return known
    const isOwnRecall = this.revoker > 0 && this.sender === reader
    return isOwnRecall ? this.with({ data: known.data }) : this
  }
}

/** One person's conversation with another, as their chat list shows it. */
export class ImConversation extends Model('ImConversation', {
  peer: int,
  nickname: text,
  avatar: text,
  unread: int,
  is_pinned: flag,
  /** The person has read up to this message number. */
  read_to: int,
  /** The other has read up to this message number, in the person's list. */
  peer_read_to: int,
  last: maybe(ImMessage),
}) {}

/** Deleted messages of a conversation: those in `ids`, and all up to the number `up_to`. */
export class ImRemoval extends Model('ImRemoval', { peer: int, ids: list(text), up_to: int }) {}

/** How many unread messages a person has in chats, and how many unread notices about their moments. */
export class ImUnread extends Model('ImUnread', { chats: int, interactions: int }) {}

/**
 * All changes in a person's list after the number `since`, up to `last`. Each record comes once, as it is now. If
 * `list` differs from the known name, the service has started a new list, and stored messages are outdated.
 */
export class ImChanges extends Model('ImChanges', {
  list: text,
  since: int,
  last: int,
  messages: list(ImMessage),
  conversations: list(ImConversation),
  removals: list(ImRemoval),
  unread: ImUnread,
}) {}

/** A page of older messages, newest first. `at` is the last number of the list when it was read. */
export class ImHistoryPage extends Model('ImHistoryPage', { at: int, messages: list(ImMessage) }) {}

/** `next` asks for the following page; empty after the last one. */
export class ImConversationPage extends Model('ImConversationPage', {
  at: int,
  next: text,
  conversations: list(ImConversation),
}) {}

/** Codes of the message service. From 120001 to 130000 its texts can be shown to the person. */
export const ImCode = {
  done: 0,
  /** It did not answer in time. */
  noAnswer: -1,
  notLoggedIn: 6014,
  refused: 120_001,
} as const

/** Up to where a device knows a person's list. */
export class ImPlace extends Model('ImPlace', { list: text, last: int }) {}

/** What a device sends when it connects to the message service. */
export class ImHandshake extends Model('ImHandshake', {
  user: text,
  token: text,
  device: text,
  /** The tab of this device: its new connection ends the last one, which may be dead. */
  tab: text,
  language: text,
  place: maybe(ImPlace),
}) {}

/** The service's clock, told at each sign-in. */
export class ImTime extends Model('ImTime', { now: int }) {}

/** The ids of people who are online, and of those who are not. */
export class ImStatuses extends Model('ImStatuses', { online: list(int), offline: list(int) }) {}
