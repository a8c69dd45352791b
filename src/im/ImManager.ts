import { Listeners } from '../core/Listeners'
import { LocalStore } from '../core/LocalStore'
import { logError, logInfo } from '../core/log'
import { ofAccount } from '../core/ofAccount'
import { onChange } from '../core/onChange'
import { recoveryCount, reportNoAnswer } from '../core/reachability'
import { computed, reactive } from '../core/reactive'
import { find } from '../core/services'
import { storedModel } from '../core/storedModel'
import { untilTrue } from '../core/untilTrue'
import { noteChanged } from '../core/upToDate'
import { GLOBAL_NOTICE_GROUP, ImCode, ImUnread } from '../models/im'
import type { ImAnswer, MessageConnection, MessageService } from '../platform/messages/MessageService'
import { deleteOwnFiles } from './media/unsentFiles'

const TAG = 'IMSDK'
const NOBODY: ImAnswer<never> = { code: ImCode.notLoggedIn, desc: '', data: null }

/** Holds the connection to the message service. Nothing waits for it: the app also starts without a network. */
export class ImManager {
  /** Stays true while the connection is cut for a moment. */
  readonly isLoggedIn = reactive(false)
  /** Whoever is in a group has to join it again each time that this becomes true. */
  readonly isConnected = reactive(false)
  /** The account is in use on another device: no messages reach this one. */
  readonly isElsewhere = reactive(false)
  /** Who is online, of those whom `getUserStatus` was called for. It stays current. */
  readonly userStatuses = reactive<ReadonlyMap<number, boolean>>(new Map())
  /** They are asked about again after each reconnect. */
  private readonly askedAbout = new Set<number>()
  private readonly statusListeners = new Listeners<(userId: number) => void>()
  private connection: Promise<MessageConnection> | null = null

  constructor(private service: MessageService) {}

  /** Returns the function for the sign-out: it closes the connection, and clears what came over it. */
  login(userId: number, token: string): () => void {
    if (!userId || !token) {
      logError('login failed: userID or userSig is empty', TAG)
      return () => {}
    }
    const hub = find('ImMessageHub')
    // The badges stand before the database with the chats is open.
    hub.events.onUnread(storedModel('unread_messages', ImUnread, ofAccount()) ?? new ImUnread())
    const connection = this.service.open(
      { userId, token },
      {
        ...hub.events,
        onConnected: (isConnected) => {
          if (this.connection !== connection) return
          if (isConnected) this.afterConnect(userId)
          if (isConnected) this.isElsewhere.value = false
          this.isConnected.value = isConnected
          if (isConnected) noteChanged('connection')
          else reportNoAnswer()
        },
        onUnread: (unread) => {
          if (this.connection !== connection) return
          LocalStore.put('unread_messages', unread.toJson(), ofAccount())
          hub.events.onUnread(unread)
        },
        onLoggedOut: (isElsewhere) => {
          logInfo('登录已结束', TAG)
          this.isLoggedIn.value = false
          this.isElsewhere.value = isElsewhere
        },
        onStatuses: (news) => {
          this.noteStatuses(news)
          for (const userId of news.keys()) this.statusListeners.tell((hear) => hear(userId))
        },
      },
    )
    this.connection = connection
    const stopReviving = onChange(recoveryCount, () => void connection.then((opened) => opened.ensureConnected()))
    return () => {
      stopReviving()
      if (this.connection === connection) this.connection = null
      for (const state of [this.isLoggedIn, this.isConnected, this.isElsewhere]) state.value = false
      this.userStatuses.value = new Map()
      this.askedAbout.clear()
      hub.events.onUnread(new ImUnread())
      void connection.then(async (opened) => deleteOwnFiles(userId, await opened.signOut()))
    }
  }

  /** Waits up to `ms` for a connection. True as well while the account is elsewhere: whatever is sent takes it back. */
  async waitUntilConnected(ms: number): Promise<boolean> {
    const { isConnected, isElsewhere } = this
    const isOpen = computed(() => isConnected.value || isElsewhere.value)
    if (!isOpen.peek()) await Promise.race([untilTrue(isOpen), new Promise((go) => setTimeout(go, ms))])
    return isOpen.peek()
  }

  /** Takes the account back from the other device. */
  comeBack = async () => (await this.connection)?.takeOver()

  /** Asks the message service. */
  async ask<T>(question: (connection: MessageConnection) => Promise<ImAnswer<T>>): Promise<ImAnswer<T>> {
    return this.connection ? question(await this.connection) : NOBODY
  }

  /** Reads what this device has stored; `none` if nobody is signed in. */
  async read<T>(none: T, question: (connection: MessageConnection) => Promise<T>): Promise<T> {
    return this.connection ? question(await this.connection) : none
  }

  /** Loads who of them is online into `userStatuses`. */
  async getUserStatus(userIds: readonly number[]) {
    if (userIds.length === 0) return
    for (const id of userIds) this.askedAbout.add(id)
    const { data, desc } = await this.ask((connection) => connection.statuses(userIds))
    if (data) this.noteStatuses(data)
    else logError(`getUserStatus failed: ${desc}`, TAG)
  }

  /** Calls `hear` when that person comes online, goes, or enters or leaves a room. Needs `getUserStatus` first. */
  onStatusChange(userId: number, hear: () => void): () => void {
    return this.statusListeners.add((changed) => {
      if (changed === userId) hear()
    })
  }

  private afterConnect(userId: number) {
    if (!this.isLoggedIn.peek()) logInfo(`登录成功: ${userId}`, TAG)
    this.isLoggedIn.value = true
    void this.ask((connection) => connection.join(GLOBAL_NOTICE_GROUP))
    void this.getUserStatus([...this.askedAbout])
  }

  private noteStatuses = (news: ReadonlyMap<number, boolean>) => {
    this.userStatuses.value = new Map([...this.userStatuses.peek(), ...news])
  }
}
