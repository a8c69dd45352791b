/*
 * Lets an operator speak as a person or hide a comment from the command line. Both commands work
 * through Square, so indexes and notices are kept as for requests from the app, and bad input
 * throws before anything is changed.
 */
import { personBy } from '../people/peopleCommands'
import type { Command } from '../server/commands'
import { letResidentsReact } from './residentReactions'
import { Square } from './Square'

export const momentCommands: Record<string, Command> = {
  moment: {
    usage: 'moment NUMBER WORDS       the person tells something on the square',
    run({ world }, [number, ...words]) {
      const text = words.join(' ').trim()
      if (!text) throw new Error('nothing was told')
      const person = personBy(world, number)
      const moment = new Square(world).publish({ by: person.id, at: Date.now(), text, pictures: [] })
      // Residents react as they do to a moment sent from the app.
      letResidentsReact(world, moment)
      return `${person.nickname || person.phone} told it; its number is ${moment.id}`
    },
  },
  'hide-comment': {
    usage: 'hide-comment ID           as when it may break the rules',
    run({ world }, [id]) {
      const comment = world.comments.get(Number(id))
      if (!comment) throw new Error(`there is no comment ${id}`)
      new Square(world).hide(comment)
      return `nobody reads ${id} any more`
    },
  },
}
