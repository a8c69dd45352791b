import { logError, logInfo } from '../core/log'
import { onChange } from '../core/onChange'
import { doubtReach, isReachable } from '../core/reach'
import { reactive } from '../core/reactive'
import { find } from '../core/services'
import { noteChanged } from '../core/upToDate'
import { GLOBAL_NOTICE_GROUP, ImCode, ImUnread } from '../models/im'
import type { ImAnswer, MessageLine, MessageService } from '../platform/messages/MessageService'

declare module '../core/services' {
  interface Services {
    ImManager: ImManager
  }
}

const TAG = 'IMSDK'
const NOBODY: ImAnswer<never> = { code: ImCode.notLoggedIn, desc: '', data: null }

/** Holds the line of whoever is signed in. Nothing waits for it: a start without a network goes on. */
export class ImManager {
  /** The service knows this device as the person's. A line that is cut for a while changes nothing of it. */
  readonly isLoggedIn = reactive(false)
  /** The line stands. Who is in a group joins again each time that it does. */
  readonly isConnected = reactive(false)
  /** The account goes on on another device, and nothing reaches this one. */
  readonly isElsewhere = reactive(false)
  /** Who of those that were asked about is online; it follows them. */
  readonly userStatuses = reactive<ReadonlyMap<number, boolean>>(new Map())
  /** Also while nobody could tell: they are asked about again once the line stands. */
  private readonly askedAbout = new Set<number>()
  private readonly followers = new Set<(userId: number) => void>()
  private line: Promise<MessageLine> | null = null

  constructor(private service: MessageService) {}

  /** The answer ends the line, with all that came over it. */
  login(userId: number, token: string): () => void {
    if (!userId || !token) {
      logError('login failed: userID or userSig is empty', TAG)
      return () => {}
    }
    const hub = find('ImMessageHub')
    const line = this.service.open(
      { userId, token },
      {
        ...hub.events,
        onConnected: (isConnected) => {
          if (this.line !== line) return
          if (isConnected) this.greet(userId)
          if (isConnected) this.isElsewhere.value = false
          this.isConnected.value = isConnected
          if (isConnected) noteChanged('line')
          else doubtReach()
        },
        onLoggedOut: () => {
          logInfo('登录已结束', TAG)
          this.isLoggedIn.value = false
          this.isElsewhere.value = true
        },
        onStatuses: (news) => {
          this.noteStatuses(news)
          for (const userId of news.keys()) for (const hear of this.followers) hear(userId)
        },
      },
    )
    this.line = line
    const stopReviving = onChange(isReachable, (isBack) => void (isBack && line.then((opened) => opened.revive())))
    return () => {
      stopReviving()
      if (this.line === line) this.line = null
      for (const state of [this.isLoggedIn, this.isConnected, this.isElsewhere]) state.value = false
      this.userStatuses.value = new Map()
      this.askedAbout.clear()
      hub.events.onUnread(new ImUnread())
      void line.then((opened) => opened.dispose())
    }
  }

  /** Here again, and no longer there. */
  comeBack = async () => (await this.line)?.comeBack()

  /** Asks over the line of whoever is signed in. */
  async ask<T>(question: (line: MessageLine) => Promise<ImAnswer<T>>): Promise<ImAnswer<T>> {
    return this.line ? question(await this.line) : NOBODY
  }

  /** Reads what this device keeps. Nobody signed in: `none`. */
  async read<T>(none: T, question: (line: MessageLine) => Promise<T>): Promise<T> {
    return this.line ? question(await this.line) : none
  }

  /** Asks who of them is online, for `userStatuses`. */
  async getUserStatus(userIds: readonly number[]) {
    if (userIds.length === 0) return
    for (const id of userIds) this.askedAbout.add(id)
    const { data, desc } = await this.ask((line) => line.statuses(userIds))
    if (data) this.noteStatuses(data)
    else logError(`getUserStatus failed: ${desc}`, TAG)
  }

  /** Hears each time that somebody who was asked about comes, goes, or enters or leaves a room. */
  follow(userId: number, hear: () => void): () => void {
    const listen = (moved: number) => void (moved === userId && hear())
    this.followers.add(listen)
    return () => this.followers.delete(listen)
  }

  private greet(userId: number) {
    if (!this.isLoggedIn.peek()) logInfo(`登录成功: ${userId}`, TAG)
    this.isLoggedIn.value = true
    void this.ask((line) => line.join(GLOBAL_NOTICE_GROUP))
    void this.getUserStatus([...this.askedAbout])
  }

  private noteStatuses = (news: ReadonlyMap<number, boolean>) => {
    this.userStatuses.value = new Map([...this.userStatuses.peek(), ...news])
  }
}
