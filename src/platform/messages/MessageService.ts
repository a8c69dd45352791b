import type { ImCode, ImConversation, ImConversationPage, ImMessage, ImRemoval, ImUnread } from '../../models/im'
import type { ConnectionOptions } from './SocketConnection'

/** The service that carries chats, and messages from the server. */
export interface MessageService {
  open(login: MessageLogin, events: MessageConnectionEvents): Promise<MessageConnection>
}

/** The service's answer. `code` is 0 for success, else one of `ImCode` or the service's own, and `desc` says why. */
export interface ImAnswer<T = unknown> {
  code: (typeof ImCode)[keyof typeof ImCode] | number
  desc: string
  /** Null unless the code is 0. */
  data: T | null
}

/** What the service sends by itself. After a reconnect, what was missed comes first. */
export interface MessageConnectionEvents {
  /** True once the person is signed in at the service, also after each reconnect; false when the connection is lost. */
  onConnected(isConnected: boolean): void
  /** Another device has taken over, or the login has ended. Nothing comes until `takeOver` or the next `send`. */
  onLoggedOut(isElsewhere: boolean): void
  /** A new message, or with `isNew` false a changed one. A recalled message has a `revoker`. */
  onMessage(message: ImMessage, isNew: boolean): void
  /** Conversations that were read, pinned or written in, as they are now. */
  onConversations(changed: readonly ImConversation[]): void
  onRemoved(removals: readonly ImRemoval[]): void
  /** This device has missed too much to catch up: open lists have to load again. */
  onMissedTooMuch(): void
  /** How many messages are unread. The first call is from what this device has stored. */
  onUnread(unread: ImUnread): void
  /** Somebody from `statuses` came online or left. */
  onStatuses(statuses: ReadonlyMap<number, boolean>): void
}

export interface ChatProfile {
  nickname: string
  avatar: string
  signature: string
  gender: number
  level: number
  /** In seconds. */
  birthday: number
}

export interface MessageLogin {
  userId: number
  token: string
}

/** One person's connection to the message service, from sign-in to sign-out. It reconnects by itself. */
export interface MessageConnection {
  /**
   * Settles when the service has the message, has refused it, or does not answer in time. Sending the same id again is
   * safe. A message with `number` 0 had arrived, but is deleted already. `push` is for the phone of a receiver whose app
   * is closed.
   */
  send(message: ImMessage, push?: Readonly<Record<string, unknown>>): Promise<ImAnswer<ImMessage>>
  /**
   * Stores a message on this device only: a tip, one that could not be sent, or one that will be sent now. The latter
   * is stored as failed, in case the app closes before it is sent. New ones are placed behind all known messages.
   */
  keep(message: ImMessage): Promise<ImMessage>

  /** Up to 15 messages older than `before`, newest first, as stored on this device. */
  stored(peer: number, before?: ImMessage): Promise<readonly ImMessage[]>
  /** Messages that only this device has, from the place `from` up to `before`: unsent ones, and tips. */
  onlyHere(peer: number, from: number, before?: ImMessage): Promise<readonly ImMessage[]>
  /** Which of these messages, by their ids, wait on this device to be sent. */
  unsentAmong(ids: readonly string[]): Promise<readonly string[]>
  /** Whether this device has a message, and so has those right before it. */
  isStored(message: ImMessage): Promise<boolean>
  /** The same from the service. */
  history(peer: number, before?: ImMessage): Promise<ImAnswer<readonly ImMessage[]>>
  storedConversations(): Promise<readonly ImConversation[]>
  /** Messages that could not be sent and are the last ones in their chats. */
  unsent(): Promise<readonly ImMessage[]>
  /** Pinned ones first, then the newest. `next` comes with the page before; empty asks for the first. */
  conversations(next: string): Promise<ImAnswer<ImConversationPage>>
  /** A conversation as stored on this device; null when it is not. */
  conversation(peer: number): Promise<ImConversation | null>

  /** Marks a conversation as read up to the message with the number `upTo`. */
  markRead(peer: number, upTo: number): Promise<ImAnswer>
  recall(message: ImMessage): Promise<ImAnswer>
  removeMessages(peer: number, messages: readonly ImMessage[]): Promise<ImAnswer>
  removeConversation(peer: number): Promise<ImAnswer>
  pinConversation(peer: number, isPinned: boolean): Promise<ImAnswer>

  /** Says how others see the person in their recent chats. */
  setProfile(profile: ChatProfile): Promise<ImAnswer>

  /** Who of them is online. Later changes come by `onStatuses`. */
  statuses(userIds: readonly number[]): Promise<ImAnswer<ReadonlyMap<number, boolean>>>

  /** Joins the messages of a group. Has to be called again after each reconnect. */
  join(groupId: string): Promise<ImAnswer>
  quit(groupId: string): Promise<ImAnswer>

  /** Call when the network is back: reconnects at once unless the service answers. */
  ensureConnected(): void
  /** Signs in again after another device has taken over. */
  takeOver(): void
  dispose(): void
  /** Ends as `dispose` does, and forgets the chats. Gives the ids of what was never sent and stays; null: unknown. */
  signOut(): Promise<readonly string[] | null>
}

const AGAIN_MS = 5000

/** The message service over a socket. Its code loads at the first sign-in, and is retried until there is a network. */
export const socketMessages = (options: ConnectionOptions): MessageService => ({
  async open(login, events) {
    for (;;) {
      const code = await import('./SocketConnection').catch(options.onTrouble)
      if (code) return new code.SocketConnection(options, login, events)
      await new Promise((soon) => setTimeout(soon, AGAIN_MS))
    }
  },
})
