import { endLogins } from './account'
import type { Messages } from './messages'
import type { Person } from './people'
import type { World } from './World'

interface Outside {
  world: World
  messages: Messages
}

interface Command {
  usage: string
  run(outside: Outside, words: string[]): string
}

function personOf(world: World, phone: string | undefined): Person {
  const person = Object.values(world.people).find((one) => phone && (one.phone === phone || String(one.id) === phone))
  if (!person) throw new Error(`nobody has the number ${phone ?? ''}`)
  return person
}

/** What the outside would do on its own, for people and for tests: `npm run cloud -- ban 13800000001 60`. */
export const commands: Record<string, Command> = {
  people: {
    usage: 'people                    who lives here',
    run: ({ world }) =>
      Object.values(world.people)
        .map((person) => `${person.id}  ${person.phone.padEnd(11)}  ${person.nickname}`)
        .join('\n'),
  },
  'end-login': {
    usage: 'end-login NUMBER          the person has to sign in again',
    run({ world }, [phone]) {
      const person = personOf(world, phone)
      endLogins(world, person.id)
      return `${person.nickname || person.phone} is signed out`
    },
  },
  ban: {
    usage: 'ban NUMBER [MINUTES]      no more sign-in, for good unless minutes are given',
    run({ world }, [phone, minutes]) {
      const person = personOf(world, phone)
      person.bannedUntil = minutes ? Date.now() + Number(minutes) * 60_000 : -1
      endLogins(world, person.id)
      return `${person.nickname || person.phone} is banned`
    },
  },
  unban: {
    usage: 'unban NUMBER',
    run({ world }, [phone]) {
      const person = personOf(world, phone)
      person.bannedUntil = null
      return `${person.nickname || person.phone} may sign in`
    },
  },
  'force-update': {
    usage: 'force-update on|off       holds everyone until they update',
    run({ world }, [state]) {
      world.isUpdateForced = state === 'on'
      return `forced update: ${world.isUpdateForced ? 'on' : 'off'}`
    },
  },
}

export function runCommand(outside: Outside, [name = '', ...words]: string[]): string {
  const command = Object.hasOwn(commands, name) ? commands[name] : undefined
  if (command) return command.run(outside, words)
  return Object.values(commands)
    .map((one) => `npm run cloud -- ${one.usage}`)
    .join('\n')
}
