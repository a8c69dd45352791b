import { randomUUID } from 'node:crypto'
import { ChatAuth } from '../../src/models/chatAuth'
import { int } from '../../src/models/Model'
import { seededPeople } from '../people/seededPeople'
import { isResident } from '../residents/residents'
import { answer, type CloudModule, refuse } from '../server/http'
import { countAllUnread } from './conversations'
import { GreetingRefused, haveTalked, noteOldWritings } from './greetings'
import { checkMayWriteTo, maySendPhoto } from './mayWrite'
import { longChat, message } from './messageCommands'
import { setPresence } from './presence'
import { Refused } from './Refused'
import { messageDeeds } from './residentAnswers'
import { seedChats } from './seedChats'

/** Chats: what people write to each other, and what the app's own accounts write to them. */
export const messages: CloudModule = {
  tables: ['messages', 'standings', 'histories', 'messageLogs', 'conversations', 'unread', 'writings', 'greetings'],

  seed(world) {
    world.facts.put('listName', randomUUID())
    seedChats(world)
  },

  // At a start nobody who can sign in is connected, whatever was stored. Of residents, the same ones are here each time.
  complete(world) {
    countAllUnread(world)
    noteOldWritings(world)
    for (const person of new Set(world.logins.keys().map(([person]) => person))) setPresence(world, person, false)
    for (const { id, isOnline = false } of seededPeople()) if (isResident(world, id!)) setPresence(world, id!, isOnline)
  },

  serve(api, world) {
    api.post('/v1/user/chat_auth', { user_id: int }, (me, { userId: peer }) => {
      try {
        checkMayWriteTo(world, me, peer)
      } catch (error) {
        if (error instanceof GreetingRefused) return refuse(error.words, error.reason)
        if (error instanceof Refused) return refuse(error.words)
        throw error
      }
      const chatted = Number(haveTalked(world, me.id, peer))
      return answer(ChatAuth.whole({ allowSendImg: maySendPhoto(world, me.id, peer), chatted }))
    })
  },

  commands: { message, 'long-chat': longChat },
  deeds: messageDeeds,
}
