import { randomUUID } from 'node:crypto'
import type { ChatCmd, DataOf, SignalCmd } from '../../src/models/chatKinds'
import { ElementType, GLOBAL_NOTICE_GROUP, ImMessage, ServiceAccount } from '../../src/models/im'
import { writeJson } from '../../src/models/json'
import type { World } from '../World'
import { changeMessage, storeMessage } from './chatHistory'

// Messages that the cloud itself sends. They are part of the step that runs: when it fails, nothing was sent.

type Account = (typeof ServiceAccount)[keyof typeof ServiceAccount]

/** A message with any content. */
export function messageOf(world: World, sender: number, receiver: number, more: Partial<ImMessage>): ImMessage {
  const { nickname, avatar } = world.people.get(sender) ?? {}
  return ImMessage.of({ id: randomUUID(), sender, nickname, avatar, receiver, time: Date.now(), ...more })
}

export function sayAnythingFor(world: World, sender: number, receiver: number, more: Partial<ImMessage>): string {
  const message = messageOf(world, sender, receiver, more)
  storeMessage(world, message)
  return message.id
}

/** The content of a message that carries data of this kind. */
export const customContent = (cmd: string, data: unknown) => ({
  elementType: ElementType.custom,
  data: writeJson({ cmd, data }),
})

/** Sends a message in somebody's name, into the chat of both. Gives its id, for `changeSaid`. */
export const sayFor = <C extends ChatCmd>(world: World, sender: number, receiver: number, cmd: C, data: DataOf<C>) =>
  sayAnythingFor(world, sender, receiver, customContent(cmd, data))

/** Sends a message from one of the app's own accounts. */
export const sayFrom = <C extends ChatCmd>(
  world: World,
  account: Account,
  receiver: number,
  cmd: C,
  data: DataOf<C>,
  time = Date.now(),
) => sayAnythingFor(world, account, receiver, { ...customContent(cmd, data), time })

/** Changes a message that was sent, as when a letter was answered. */
export const changeSaid = <C extends ChatCmd>(world: World, id: string, cmd: C, data: DataOf<C>) =>
  changeMessage(world, id, { data: writeJson({ cmd, data }) })

/** Sends a message to all who are in a group now, or to some of them (`only`). */
export function sayToGroup(
  world: World,
  groupId: string,
  cmd: string,
  data: unknown,
  { sender = 0, only }: { sender?: number; only?: readonly number[] } = {},
) {
  const { nickname, avatar } = world.people.get(sender) ?? {}
  const message = ImMessage.of({ id: randomUUID(), sender, nickname, avatar, groupId, time: Date.now() })
  world.afterwards(() => world.connections?.groups.tell(message.with(customContent(cmd, data)), only))
}

/** Sends a message to everybody who has the app open, or to one of them. Gives how many get it. */
export function sayToAll<C extends SignalCmd>(world: World, cmd: C, data: DataOf<C>, only?: number): number {
  sayToGroup(world, GLOBAL_NOTICE_GROUP, cmd, data, { sender: ServiceAccount.system, only: only ? [only] : undefined })
  const here = world.connections?.groups.members(GLOBAL_NOTICE_GROUP) ?? []
  return only ? Number(here.includes(only)) : here.length
}
