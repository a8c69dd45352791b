import { randomUUID } from 'node:crypto'
import type { ChatCmd, DataOf, SignalCmd } from '../../src/models/chatKinds'
import { ElementType, GLOBAL_NOTICE_GROUP, ImMessage, ServiceAccount } from '../../src/models/im'
import { writeJson } from '../../src/models/json'
import type { World } from '../World'
import { changeMessage, writeMessage } from './history'

// What the cloud itself says. All of it is part of the step that runs: what fails was never said.

type Account = (typeof ServiceAccount)[keyof typeof ServiceAccount]

/** Whatever a message can hold. `time` is for what was said long ago. */
export function messageOf(world: World, sender: number, receiver: number, more: Partial<ImMessage>): ImMessage {
  const { nickname, avatar } = world.people.get(sender) ?? {}
  return ImMessage.of({ id: randomUUID(), sender, nickname, avatar, receiver, time: Date.now(), ...more })
}

export function sayAnythingFor(world: World, sender: number, receiver: number, more: Partial<ImMessage>): string {
  const message = messageOf(world, sender, receiver, more)
  writeMessage(world, message)
  return message.id
}

const custom = (cmd: string, data: unknown) => ({ elementType: ElementType.custom, data: writeJson({ cmd, data }) })

/** In somebody's name: it stands in the chat of both. The answer is its id, for `changeSaid`. */
export const sayFor = <C extends ChatCmd>(world: World, sender: number, receiver: number, cmd: C, data: DataOf<C>) =>
  sayAnythingFor(world, sender, receiver, custom(cmd, data))

/** From one of the accounts that speak for the app, to one person. */
export const sayFrom = <C extends ChatCmd>(
  world: World,
  account: Account,
  receiver: number,
  cmd: C,
  data: DataOf<C>,
  time = Date.now(),
) => sayAnythingFor(world, account, receiver, { ...custom(cmd, data), time })

/** What was said reads otherwise from now on: a letter has its answer. */
export const changeSaid = <C extends ChatCmd>(world: World, id: string, cmd: C, data: DataOf<C>) =>
  changeMessage(world, id, { data: writeJson({ cmd, data }) })

/** To those who are in a group now. `only` names some of them. */
export function sayToGroup(
  world: World,
  groupId: string,
  cmd: string,
  data: unknown,
  { sender = 0, only }: { sender?: number; only?: readonly number[] } = {},
) {
  const { nickname, avatar } = world.people.get(sender) ?? {}
  const message = ImMessage.of({ id: randomUUID(), sender, nickname, avatar, groupId, time: Date.now() })
  world.afterwards(() => world.lines?.groups.tell(message.with(custom(cmd, data)), only))
}

/** To everybody who is here now, or to one of them. The answer counts those who hear it. */
export function sayToAll<C extends SignalCmd>(world: World, cmd: C, data: DataOf<C>, only?: number): number {
  sayToGroup(world, GLOBAL_NOTICE_GROUP, cmd, data, { sender: ServiceAccount.system, only: only ? [only] : undefined })
  const here = world.lines?.groups.members(GLOBAL_NOTICE_GROUP) ?? []
  return only ? Number(here.includes(only)) : here.length
}
