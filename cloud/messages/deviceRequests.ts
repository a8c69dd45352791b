/*
 * Holds the table of requests that a device can make by name over its message connection. Most
 * entries go through `endpoint`, which parses the JSON against the declared fields and hands the
 * values on together with `Asking`. The acting person's id is taken from `Asking`, not from the
 * JSON, so a request cannot name somebody else as the one who acts. `send` parses a whole
 * `ImMessage` instead and rebuilds it from chosen fields, then either passes it to a group or
 * checks, stores and answers it as a chat message. Refusals are thrown as `Refused`.
 */
import { ImMessage, ImTime, RECALL_MS } from '../../src/models/im'
import type { Fields, Values } from '../../src/models/Model'
import { flag, int, list, Model, text } from '../../src/models/Model'
import type { Person } from '../people/people'
import { letCompanyAnswer } from '../rooms/company/answerInRoom'
import type { World } from '../World'
import type { Connection } from './Connections'
import { historyPage, recallMessage, removeConversation, removeMessages } from './chatHistory'
import { conversationPage, markRead, pinConversation } from './conversations'
import { checkMayWrite } from './mayWrite'
import { messageFor } from './messageLogs'
import { statusesOf } from './presence'
import { Refused } from './Refused'
import { freeInvitedPlace, keepInvitedPlace, letResidentAnswer } from './residentAnswers'
import { sendChatMessage } from './sendChatMessage'

/** An endpoint: `fields` are read from what was sent, and values of another type refused. */
const endpoint = <F extends Fields>(fields: F, answer: (asking: Asking, asked: Values<F>) => unknown) => {
  // Built once per endpoint, when the table is created, and reused for each request. Fields
  // declared in snake case reach the handler in camel case: `up_to` arrives as `upTo`.
  const Asked = Model('asked', fields)
  return (asking: Asking, json: unknown) => answer(asking, Asked.fromJson(json))
}

/** The requests that devices send over their message connection, by name. People reach only what is theirs. */
export const deviceRequests: Readonly<Record<string, (asking: Asking, json: unknown) => unknown>> = {
  send: (asking, json) => send(asking, ImMessage.fromJson(json)),

  history: endpoint({ peer: int, before: int }, ({ world, me }, { peer, before }) =>
    historyPage(world, me.id, peer, before),
  ),
  conversations: endpoint({ next: text }, ({ world, me }, { next }) => conversationPage(world, me.id, next)),

  read: endpoint({ peer: int, up_to: int }, ({ world, me }, { peer, upTo }) => markRead(world, me.id, peer, upTo)),
  pin: endpoint({ peer: int, is_pinned: flag }, ({ world, me }, { peer, isPinned }) =>
    pinConversation(world, me.id, peer, isPinned),
  ),
  remove: endpoint({ peer: int, ids: list(text) }, ({ world, me }, { peer, ids }) =>
    removeMessages(world, me.id, peer, ids),
  ),
  remove_conversation: endpoint({ peer: int }, ({ world, me }, { peer }) => removeConversation(world, me.id, peer)),

  recall: endpoint({ id: text }, ({ world, me }, { id }) => {
    // Null for an id that this person does not have, so the next line refuses unknown ids and
    // other people's messages alike.
    const message = messageFor(world, me.id, id)
    if (message?.sender !== me.id || Date.now() - message.time >= RECALL_MS) throw new Refused('无法撤回')
    // A repeated recall changes nothing, but only within the time limit: after `RECALL_MS` the
    // check above refuses it first.
    if (message.revoker) return
    freeInvitedPlace(world, message)
    recallMessage(world, id, me.id)
  }),

  statuses: endpoint({ users: list(int) }, ({ world, me, connection }, { users }) => {
    // Ids without a person are not watched, yet `statusesOf` still lists them, as offline.
    for (const id of users) if (world.people.has(id)) connection.watched.add(id)
    return statusesOf(world, me.id, users)
  }),

  time: endpoint({}, () => ImTime.whole({ now: Date.now() })),

  join: endpoint({ group: text }, ({ world, connection }, { group }) =>
    world.connections!.groups.join(connection, group),
  ),
  quit: endpoint({ group: text }, ({ world, connection }, { group }) =>
    world.connections!.groups.quit(connection, group),
  ),
}

/** Who asks, and over which connection. */
interface Asking {
  world: World
  me: Readonly<Person>
  connection: Connection
}

/**
 * The device chooses the id, and it becomes the key in `world.messages`. A UUID of 36 characters
 * passes; "abc-123" has 7 and is refused.
 */
const isId = (id: string) => /^[\w-]{8,64}$/.test(id)

/** A message counts once, however often it comes. */
function send({ world, me, connection }: Asking, written: ImMessage): ImMessage {
  const { id, elementType, receiver, groupId, data, image, sound } = written
  if (!isId(id)) throw new Refused()
  const { nickname, avatar } = me
  // Sender, name, picture and time are set here, so whatever the device wrote in those fields is
  // dropped.
  const message = ImMessage.of({ id, sender: me.id, nickname, avatar, time: Date.now(), elementType, data })
  // Group messages return before the lookup by id, the writing limit and `checkMayWrite`; for them
  // `checkMaySay` decides. Image and sound are not passed on.
  if (groupId) {
    const said = world.connections!.groups.checkMaySay(me.id, message.with({ groupId }))
    world.afterwards(() => world.connections!.groups.tell(said))
    letCompanyAnswer(world, said, connection.language)
    return said
  }
  // Looked up before the writing limit, so a device that repeats a message after a lost reply gets
  // the stored one back and is not refused for haste.
  const known = world.messages.get(id)
  if (known) {
    const before = ImMessage.fromJson(known)
    if (before.sender !== me.id) throw new Refused()
    // `messageFor` is null once the sender no longer has the message in their list; then the
    // stored message goes back without the numbers of that list.
    return messageFor(world, me.id, id) ?? before
  }
  if (!world.connections!.writing.admits(me.id)) throw new Refused('说得太快啦，歇一下再发')
  const whole = checkMayWrite(world, me, message.with({ receiver, image, sound }))
  sendChatMessage(world, whole)
  // Has to follow `sendChatMessage`: for residents and customer service it reads the message back
  // through `messageFor` and relies on finding it.
  letResidentAnswer(world, whole, connection.language)
  keepInvitedPlace(world, whole)
  return messageFor(world, me.id, id)!
}
