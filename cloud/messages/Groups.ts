import { ElementType, GLOBAL_NOTICE_GROUP, type ImMessage } from '../../src/models/im'
import { RateLimit } from '../server/RateLimit'
import type { Connection } from './Connections'
import { Refused } from './Refused'

/** Groups of people who are together now, as in a room. What is said there is not kept. */
export class Groups {
  private groups = new Map<string, Group>()
  // All others hear of each: one person with a script would leave nobody else to be read.
  private writing = new RateLimit(20, 10_000)
  private coming = new RateLimit(20, 10_000)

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
    for (const [userId, connections] of this.groups.get(message.groupId)?.members ?? []) {
      if (!only || only.includes(userId)) for (const connection of connections) connection.tell('message', message)
    }
  }

  join(connection: Connection, id: string) {
    const group = this.groups.get(id)
    if (!group || (group.guests && !group.guests.has(connection.userId))) throw new Refused('无法加入')
    clearTimeout(group.cut.get(connection.userId))
    group.cut.delete(connection.userId)
    const connections = group.members.get(connection.userId)
    if (!connections && !this.coming.admits(connection.userId)) throw new Refused('无法加入')
    group.members.set(connection.userId, new Set(connections).add(connection))
    if (connections) group.rules.onBack?.(connection.userId)
    else group.rules.onJoined?.(connection.userId)
  }

  /** Works over a new connection too: who was cut off may come back only to leave. */
  quit(connection: Connection, id: string) {
    const connections = this.groups.get(id)?.members.get(connection.userId)
    connections?.delete(connection)
    if (connections?.size === 0) this.leave(id, connection.userId)
  }

  /** Call when a connection has ended. `isCut`: not by the app, so it may come back. */
  hangUp(connection: Connection, isCut: boolean) {
    for (const [id, { members }] of this.groups) {
      if (!members.get(connection.userId)?.has(connection)) continue
      if (!isCut || members.get(connection.userId)!.size > 1) this.quit(connection, id)
      else {
        members.get(connection.userId)!.clear()
        this.awaitBack(id, connection.userId)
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

/** Whoever was cut off and comes back sooner has not left. */
export const GRACE_MS = 10_000

interface Rules {
  /** Whether people may send this message to the group. By default they may send texts only. */
  takes?(message: ImMessage): boolean
  /** Shown beside a member's words: their VIP, level and medals, as the cloud knows them. */
  aboutWriter?(userId: number): string
  /** Somebody joined who was not inside. */
  onJoined?(userId: number): void
  /** Somebody joined again who had not left: over a new connection, or in another window. */
  onBack?(userId: number): void
  /** Somebody quit, was put out or signed out. `isCut`: their connection was cut, and they did not come back in time. */
  onLeft?(userId: number, isCut: boolean): void
}

interface Group {
  rules: Rules
  /** Who may join; null: everybody. */
  guests: Set<number> | null
  /** Those inside, with their connections; none while theirs is cut. */
  members: Map<number, Set<Connection>>
  cut: Map<number, ReturnType<typeof setTimeout>>
}
