import { flag, int, list, Model, maybe, member, or, text } from './Model'

/** What a message is made of. */
export const ElementType = { text: 1, custom: 2, image: 3, sound: 4 } as const

/** They speak for the app. Nobody signs in as one of them. */
export const ServiceAccount = { system: 1, interactions: 2, newcomers: 4, customerService: 100 } as const

/** Everybody who is signed in is in it: it carries what is said to all. */
export const GLOBAL_NOTICE_GROUP = 'prod_global_notice'

export const HISTORY_PAGE = 15
export const CONVERSATION_PAGE = 50

/** How long a person may take a message back, by the service's clock. */
export const RECALL_MS = 4 * 60_000

/** Its address begins with "/" while the picture lies on this device alone. */
export class ImImage extends Model('ImImage', { url: text, width: int, height: int }) {}

/** Lasts whole seconds. */
export class ImSound extends Model('ImSound', { url: text, duration: int }) {}

/** What a message that the service does not have is here for. */
export type LocalStatus = 'sending' | 'failed' | 'tip'

export class ImMessage extends Model('ImMessage', {
  /** Drawn by whoever wrote it, and kept over every attempt to send it. */
  id: text,
  element_type: or(int, ElementType.text),
  sender: int,
  /** The sender's name and face when it was written. */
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
  /** In a group: what a text tells beside its words, of who wrote it. */
  cloud_custom_data: maybe(text),
  /** Its place in the list that the service numbers for the reader; 0 while the service does not have it. */
  number: int,
  /** The place of its last change in that list. */
  revision: int,
  /** Who took it back; 0: nobody did. */
  revoker: int,
  /** Null for what the service has. */
  status: member<LocalStatus | null>(
    [
      ['sending', 'sending'],
      ['failed', 'failed'],
      ['tip', 'tip'],
    ],
    null,
  ),
  /** For what the service does not have: how far the reader's list went when this was written. */
  after: int,
}) {
  /** Whom the reader has this conversation with. */
  peerOf(reader: number): number {
    return this.sender === reader ? this.receiver : this.sender
  }

  /** Where it stands among others. What the service does not have follows the newest message of its time. */
  get place(): number {
    return this.number || this.after + 0.5
  }

  /**
   * What holds of two versions of one message: what the service has, and of that the last change. A reader who took
   * their own text back keeps its words, on this device alone.
   */
  over(known: ImMessage | undefined, reader: number): ImMessage {
    if (!known) return this
    if (known.number > 0 && known.revision >= this.revision) return known
    const isOwnRecall = this.revoker > 0 && this.sender === reader
    return isOwnRecall ? this.with({ data: known.data }) : this
  }
}

/** What the service keeps for one person about their conversation with another. */
export class ImConversation extends Model('ImConversation', {
  peer: int,
  nickname: text,
  avatar: text,
  unread: int,
  is_pinned: flag,
  /** The person has read up to this place of their list. */
  read_to: int,
  /** The other has read up to this place of the person's list. */
  peer_read_to: int,
  last: maybe(ImMessage),
}) {}

/** Messages that are no longer there: those named, and all of the conversation up to a place. */
export class ImRemoval extends Model('ImRemoval', { peer: int, ids: list(text), up_to: int }) {}

/** How much a person has not read: in chats, and of what others did with their moments. */
export class ImUnread extends Model('ImUnread', { chats: int, interactions: int }) {}

/**
 * What has happened in a person's list behind the place `since`, up to `last`. Each record comes once, as it is now.
 * `list` names the list: one that began anew has another name, and what a device kept of the old one is worthless.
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

/** A page of a history, newest first, as the list stood at the place `at`. */
export class ImHistoryPage extends Model('ImHistoryPage', { at: int, messages: list(ImMessage) }) {}

/** `next` asks for the following page; empty behind the last one. */
export class ImConversationPage extends Model('ImConversationPage', {
  at: int,
  next: text,
  conversations: list(ImConversation),
}) {}

/** Refusals of the message service; from 120001 to 130000 its words can be shown. */
export const ImCode = {
  done: 0,
  /** It did not answer in time. */
  noAnswer: -1,
  notLoggedIn: 6014,
  refused: 120_001,
} as const

/** Where a device stands in a person's list. */
export class ImPlace extends Model('ImPlace', { list: text, last: int }) {}

/** What a device says of itself when it opens a line. */
export class ImHello extends Model('ImHello', {
  user: text,
  token: text,
  device: text,
  language: text,
  place: maybe(ImPlace),
}) {}

/** Online or not, by the person's id. */
export class ImStatuses extends Model('ImStatuses', { online: list(int), offline: list(int) }) {}
