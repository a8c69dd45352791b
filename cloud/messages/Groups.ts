import { ElementType, GLOBAL_NOTICE_GROUP, type ImMessage } from '../../src/models/im'
import type { Line } from './Lines'
import { Pace } from './Pace'
import { Refused } from './Refused'

/** Whoever was cut off and comes back sooner has not left. */
export const GRACE_MS = 10_000

interface Rules {
  /** Whether people may send this message to the group. By default they may send texts only. */
  takes?(message: ImMessage): boolean
  /** Shown beside a member's words: their VIP, level and medals, as the cloud knows them. */
  aboutWriter?(userId: number): string
  /** Somebody joined who was not inside. */
  onJoined?(userId: number): void
  /** Somebody joined again who had not left: over a new line, or in another window. */
  onBack?(userId: number): void
  /** Somebody quit, was put out or signed out. `isCut`: their line was cut, and they did not come back in time. */
  onLeft?(userId: number, isCut: boolean): void
}

interface Group {
  rules: Rules
  /** Who may join; null: everybody. */
  guests: Set<number> | null
  /** Those inside, with their lines; none while theirs is cut. */
  members: Map<number, Set<Line>>
  cut: Map<number, ReturnType<typeof setTimeout>>
}

/** Groups of people who are together now, as in a room. What is said there is not kept. */
export class Groups {
  private groups = new Map<string, Group>()
  // All others hear of each: one person with a script would leave nobody else to be read.
  private writing = new Pace(20, 10_000)
  private coming = new Pace(20, 10_000)

  constructor() {
    this.make(GLOBAL_NOTICE_GROUP, { takes: () => false })
    this.groups.get(GLOBAL_NOTICE_GROUP)!.guests = null
  }

  /** For the end of the cloud. `onLeft` is not called: people join the next cloud again by themselves. */
  close() {
    for (const id of [...this.groups.keys()]) this.end(id)
  }

  make(id: string, rules: Rules = {}) {
    if (!this.groups.has(id)) this.groups.set(id, { rules, guests: new Set(), members: new Map(), cut: new Map() })
  }

  /** Ends a group, without a call of `onLeft`. */
  end(id: string) {
    for (const timer of this.groups.get(id)?.cut.values() ?? []) clearTimeout(timer)
    this.groups.delete(id)
  }

  /** Lets a person join, until they are put out. Who was cut off and asks again gets more time to come back. */
  letIn(id: string, userId: number) {
    const group = this.groups.get(id)
    group?.guests?.add(userId)
    if (group?.cut.has(userId)) this.awaitBack(id, userId)
  }

  putOut(id: string, userId: number) {
    this.groups.get(id)?.guests?.delete(userId)
    this.leave(id, userId)
  }

  members = (id: string): number[] => [...(this.groups.get(id)?.members.keys() ?? [])]

  tell(message: ImMessage, only?: readonly number[]) {
    for (const [userId, lines] of this.groups.get(message.groupId)?.members ?? []) {
      if (!only || only.includes(userId)) for (const line of lines) line.tell('message', message)
    }
  }

  join(line: Line, id: string) {
    const group = this.groups.get(id)
    if (!group || (group.guests && !group.guests.has(line.userId))) throw new Refused('无法加入')
    clearTimeout(group.cut.get(line.userId))
    group.cut.delete(line.userId)
    const lines = group.members.get(line.userId)
    if (!lines && !this.coming.admits(line.userId)) throw new Refused('无法加入')
    group.members.set(line.userId, new Set(lines).add(line))
    if (lines) group.rules.onBack?.(line.userId)
    else group.rules.onJoined?.(line.userId)
  }

  /** Works over a new connection too: who was cut off may come back only to leave. */
  quit(line: Line, id: string) {
    const lines = this.groups.get(id)?.members.get(line.userId)
    lines?.delete(line)
    if (lines?.size === 0) this.leave(id, line.userId)
  }

  /** Call when a connection has ended. `isCut`: not by the app, so it may come back. */
  hangUp(line: Line, isCut: boolean) {
    for (const [id, { members }] of this.groups) {
      if (!members.get(line.userId)?.has(line)) continue
      if (!isCut || members.get(line.userId)!.size > 1) this.quit(line, id)
      else {
        members.get(line.userId)!.clear()
        this.awaitBack(id, line.userId)
      }
    }
  }

  /** Checks what somebody says to a group, and gives it as the others will read it. */
  checkMaySay(userId: number, message: ImMessage): ImMessage {
    const group = this.groups.get(message.groupId)
    const takes = group?.rules.takes ?? (({ elementType }: ImMessage) => elementType === ElementType.text)
    if (!group?.members.has(userId) || !takes(message)) throw new Refused()
    if (!this.writing.admits(userId)) throw new Refused('说得太快啦，歇一下再发')
    return message.with({ cloudCustomData: group.rules.aboutWriter?.(userId) ?? null })
  }

  private awaitBack(id: string, userId: number) {
    const { cut } = this.groups.get(id)!
    clearTimeout(cut.get(userId))
    cut.set(
      userId,
      setTimeout(() => this.leave(id, userId, true), GRACE_MS),
    )
  }

  private leave(id: string, userId: number, isCut = false) {
    const group = this.groups.get(id)
    clearTimeout(group?.cut.get(userId))
    group?.cut.delete(userId)
    if (group?.members.delete(userId)) group.rules.onLeft?.(userId, isCut)
  }
}
