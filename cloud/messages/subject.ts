import { randomUUID } from 'node:crypto'
import type { Subject } from '../http'
import { personBy } from '../peopleCommands'
import { setPresence } from './presence'
import { sayTextFor } from './say'

/** What people write to each other, and what the app's accounts write to them. */
export const messages: Subject = {
  tables: ['messages', 'standings', 'histories', 'lists', 'conversations'],

  seed(world) {
    world.facts.put('listName', randomUUID())
  },

  // While the cloud wakes up nobody who signed in is on the line.
  complete(world) {
    for (const person of new Set(world.logins.keys().map(([person]) => person))) setPresence(world, person, false)
  },

  commands: {
    message: {
      usage: 'message FROM TO WORDS     somebody writes to somebody',
      run({ world }, [from, to, ...words]) {
        const [sender, receiver] = [personBy(world, from), personBy(world, to)]
        sayTextFor(world, sender.id, receiver.id, words.join(' '))
        return `${sender.nickname} wrote to ${receiver.nickname}`
      },
    },
  },
}
