/*
 * Runs the typed commands that list people, sign them out, ban them and change what they have.
 * Those about one person look them up with `personBy` first, which throws if nobody fits, so
 * nothing is changed for an unknown number. `set` goes one of three ways: diamonds through
 * `moveDiamonds`, values of the lucky tree through `changeTree`, the rest through the `changes`
 * map.
 */
import { changeTree } from '../luckyTree/trees'
import { moveDiamonds } from '../money/moveDiamonds'
import { type Command, isOn, numberIn } from '../server/commands'
import { daysAgo } from '../time'
import type { World } from '../World'
import { endLogins } from './logins'
import type { Person } from './people'
import { LOCK_1234 } from './seededPeople'

// The commands about people, and how every command finds the person that it is about.

/** Finds somebody by their phone number or their id. */
export function personBy(world: World, number = ''): Readonly<Person> {
  // A phone number wins over an id with the same digits; text that is no number is looked up as id
  // 0.
  const person = world.people.get(world.accounts.get(['phone', number]) ?? (Number(number) || 0))
  if (!person) throw new Error(number ? `nobody has the number ${number}` : 'the number of a person is missing')
  return person
}

/**
 * Takes the sign off before `numberIn` sees the value. With `vip-days`, "-3" becomes `daysAgo(3)`
 * and "30" becomes `daysAgo(-30)`, a time ahead.
 */
const daysIn = (value: string) => (value.startsWith('-') ? -numberIn(value.slice(1)) : numberIn(value))

/**
 * The keys also make up `settable`, so a new entry appears in the usage and the error by itself.
 */
const changes: Record<string, (value: string) => Partial<Person>> = {
  level: (value) => ({ level: numberIn(value) }),
  // "-3": it ended three days ago. The person is reminded, as it no longer renews itself.
  'vip-days': (value) => ({ vipUntil: daysAgo(-daysIn(value)), renewsVip: false }),
  online: (value) => ({ isOnline: isOn(value) }),
  certified: (value) => ({ isRealNameKnown: isOn(value) }),
  graded: (value) => ({ hasGraded: isOn(value) }),
  'teen-mode': (value) => ({ teenLock: isOn(value) ? LOCK_1234 : '' }),
}

/** What somebody has at the lucky tree. */
const AT_TREE = ['packs', 'crystals', 'luck']
const settable = ['diamonds', ...AT_TREE, ...Object.keys(changes)].join(', ')

const presenceOf = ({ isOnline, isAway }: Readonly<Person>) => (isOnline ? 'here' : isAway ? 'away' : 'gone')

export const peopleCommands: Record<string, Command> = {
  people: {
    usage: 'people                    who lives here, and is here now',
    run: ({ world }) =>
      world.people
        .values()
        .map(
          (person) => `${person.id}  ${person.phone.padEnd(11)}  ${presenceOf(person).padEnd(4)}  ${person.nickname}`,
        )
        .join('\n'),
  },
  'end-login': {
    usage: 'end-login NUMBER          the person has to sign in again',
    run({ world }, [number]) {
      const person = personBy(world, number)
      endLogins(world, person.id)
      return `${person.nickname || person.phone} is signed out`
    },
  },
  ban: {
    usage: 'ban NUMBER [MINUTES]      no more sign-in, for good unless minutes are given',
    run({ world }, [number, minutes]) {
      const person = personBy(world, number)
      // -1 marks a ban without end; 30 minutes would be now plus 1,800,000 ms.
      world.people.change(person.id, { bannedUntil: minutes ? Date.now() + numberIn(minutes) * 60_000 : -1 })
      // Ends present logins too, so tokens already given out stop working.
      endLogins(world, person.id)
      return `${person.nickname || person.phone} is banned`
    },
  },
  unban: {
    usage: 'unban NUMBER',
    run({ world }, [number]) {
      const person = personBy(world, number)
      world.people.change(person.id, { bannedUntil: null })
      return `${person.nickname || person.phone} may sign in`
    },
  },
  set: {
    usage: `set NUMBER WHAT VALUE     ${settable}: a number, or on|off`,
    run({ world }, [number, what = '', value = '']) {
      const person = personBy(world, number)
      // `hasOwn` keeps inherited names such as `toString` from passing as a change.
      const change = Object.hasOwn(changes, what) && changes[what]
      // The value is the wanted balance, so the difference is moved: from 200 to 500 that is 300,
      // and back again -300.
      if (what === 'diamonds') moveDiamonds(world, person.id, numberIn(value) - person.diamonds, 'byHand')
      else if (AT_TREE.includes(what)) changeTree(world, person.id, { [what]: numberIn(value) })
      else if (change) world.people.change(person.id, change(value))
      else throw new Error(`set one of ${settable}`)
      return `${person.nickname || person.phone}: ${what} ${value}`
    },
  },
}
