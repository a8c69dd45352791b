import { randomUUID } from 'node:crypto'
import type { Subject } from '../http'
import { message } from './command'
import { setPresence } from './presence'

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

  commands: { message },
}
