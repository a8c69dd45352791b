import type { ImCode, ImConversation, ImConversationPage, ImMessage, ImRemoval, ImUnread } from '../../models/im'
import type { LineOptions } from './SocketLine'

/** How the service answered: `code` is 0, or one of `ImCode` or its own, with words for it. */
export interface ImAnswer<T = unknown> {
  code: (typeof ImCode)[keyof typeof ImCode] | number
  desc: string
  /** Only there with code 0. */
  data: T | null
}

/** What happens on the line. After a cut, what was missed comes first. */
export interface MessageLineEvents {
  /** The line stands and the service knows who speaks, for the first time or again; or it is cut. */
  onConnected(isConnected: boolean): void
  /** The login has ended, or goes on on another device: this one is silent until it writes again. */
  onLoggedOut(): void
  /** New, or changed: `isNew` tells. A message that was taken back names its revoker. */
  onMessage(message: ImMessage, isNew: boolean): void
  /** Read, pinned, written in: the conversations as they are now. */
  onConversations(changed: readonly ImConversation[]): void
  onRemoved(removals: readonly ImRemoval[]): void
  /** What this device missed is too much to tell: lists that stand open have to be asked for again. */
  onMissedTooMuch(): void
  /** All conversations that hold unread messages: at first as this device knows them. */
  onUnread(unread: ImUnread): void
  /** Somebody who was asked about came or went. */
  onStatuses(statuses: ReadonlyMap<number, boolean>): void
}

export interface Signature {
  userId: number
  token: string
}

/** One person's line to the message service, from sign-in to sign-out. It comes back by itself. */
export interface MessageLine {
  /**
   * Settles when the service has the message, has refused it, or stays silent. The same id counts once. Number 0: it
   * arrived, and is deleted already.
   */
  send(message: ImMessage): Promise<ImAnswer<ImMessage>>
  /**
   * Leaves a message on this device alone: a tip, or what could not be sent. A new one stands behind all that the
   * device knows of. One that is about to be sent counts as failed should the app close.
   */
  keep(message: ImMessage): Promise<ImMessage>

  /** Up to 15 messages older than `before`, newest first, as this device knows them. */
  stored(peer: number, before?: ImMessage): Promise<readonly ImMessage[]>
  /** The same from the service. */
  history(peer: number, before?: ImMessage): Promise<ImAnswer<readonly ImMessage[]>>
  storedConversations(): Promise<readonly ImConversation[]>
  /** What could not be sent, in chats where nothing newer stands. */
  unsent(): Promise<readonly ImMessage[]>
  /** Pinned ones first, then the newest. `next` comes with the page before; empty asks for the first. */
  conversations(next: string): Promise<ImAnswer<ImConversationPage>>
  /** What is known of one here; null: nothing. */
  conversation(peer: number): Promise<ImConversation | null>

  /** The person has read all that a conversation holds. */
  markRead(peer: number, upTo: number): Promise<ImAnswer>
  recall(message: ImMessage): Promise<ImAnswer>
  removeMessages(peer: number, messages: readonly ImMessage[]): Promise<ImAnswer>
  removeConversation(peer: number): Promise<ImAnswer>
  pinConversation(peer: number, isPinned: boolean): Promise<ImAnswer>

  /** Who of them is online. From then on `onStatuses` tells of them. */
  statuses(userIds: readonly number[]): Promise<ImAnswer<ReadonlyMap<number, boolean>>>

  /** Only the service makes groups and lets people in. Whoever was cut off has to join again. */
  join(groupId: string): Promise<ImAnswer>
  quit(groupId: string): Promise<ImAnswer>

  /** The service can be reached again: a line that was cut is opened anew at once, also one that seems to stand. */
  revive(): void
  /** Takes the line back from another device. */
  comeBack(): void
  dispose(): void
}

/** Carries messages between people, and from the server. */
export interface MessageService {
  open(signature: Signature, events: MessageLineEvents): Promise<MessageLine>
}

const AGAIN_MS = 5000

/** The service over a socket. Its code comes with the first sign-in, however long the network is away. */
export const socketMessages = (options: LineOptions): MessageService => ({
  async open(signature, events) {
    for (;;) {
      const code = await import('./SocketLine').catch(options.onTrouble)
      if (code) return new code.SocketLine(options, signature, events)
      await new Promise((soon) => setTimeout(soon, AGAIN_MS))
    }
  },
})
