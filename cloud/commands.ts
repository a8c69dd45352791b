/*
 * Lets someone at a terminal do what would otherwise come from outside the app: bans, banners,
 * changes to a person, requests for logs. runCommand picks a command by its name and hands it the
 * remaining words; the command changes the world in place or sends a message, and returns the text
 * to print. Bad input is thrown as an Error and reaches whoever called runCommand.
 */
import { writeJson } from '../src/models/json'
import { FlyBannerElementModel, FlyBannerModel, SystemNotice } from '../src/models/messages'
import { endLogins } from './account'
import { readLog } from './logs'
import type { Messages } from './messages'
import type { Person } from './people'
import { LOCK_1234 } from './seededPeople'
import { daysAgo } from './time'
import type { World } from './World'

interface Outside {
  world: World
  messages: Messages
  /** Where uploaded files lie. */
  folder: string
}

interface Command {
  usage: string
  run(outside: Outside, words: string[]): string
}

/**
 * Takes a phone number or an id. The test for an empty `phone` comes first, so that a missing word
 * does not match people who have no number. It throws when nobody fits, so callers need no check
 * and have changed nothing yet.
 */
function personOf(world: World, phone: string | undefined): Person {
  const person = Object.values(world.people).find((one) => phone && (one.phone === phone || String(one.id) === phone))
  if (!person) throw new Error(`nobody has the number ${phone ?? ''}`)
  return person
}

/**
 * Digits only: "-5", "1.5" and an empty text are refused, where Number alone would take each of
 * them.
 */
function numberIn(value: string): number {
  if (!/^\d+$/.test(value)) throw new Error(`${value} is no number`)
  return Number(value)
}

/**
 * What `set` can change. Each entry turns the typed value into the fields to assign, without
 * touching the person itself. For the switches, whatever is not "on" counts as off.
 */
const changes: Record<string, (value: string) => Partial<Person>> = {
  diamonds: (value) => ({ diamonds: numberIn(value) }),
  level: (value) => ({ level: numberIn(value) }),
  'vip-days': (value) => ({ vipUntil: daysAgo(-numberIn(value)) }),
  online: (value) => ({ isOnline: value === 'on' }),
  certified: (value) => ({ isRealNameKnown: value === 'on' }),
  graded: (value) => ({ hasGraded: value === 'on' }),
  'teen-mode': (value) => ({ teenLock: value === 'on' ? LOCK_1234 : '' }),
}

/**
 * Online wins over away: `set NUMBER online on` leaves isAway as it was, and the person still
 * shows as here.
 */
const presenceOf = ({ isOnline, isAway }: Person) => (isOnline ? 'here' : isAway ? 'away' : 'gone')

/** What the outside would do on its own, for people and for tests: `npm run cloud -- ban 13800000001 60`. */
export const commands: Record<string, Command> = {
  people: {
    usage: 'people                    who lives here, and is here now',
    // The paddings fit a phone number of 11 digits and the four letters of here, away and gone,
    // which keeps the names in one column.
    run: ({ world }) =>
      Object.values(world.people)
        .map(
          (person) => `${person.id}  ${person.phone.padEnd(11)}  ${presenceOf(person).padEnd(4)}  ${person.nickname}`,
        )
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
      // "60" gives a time 3,600,000 ms from now. Without minutes it is -1, which the login route
      // reads as a ban for good.
      person.bannedUntil = minutes ? Date.now() + Number(minutes) * 60_000 : -1
      // The ban is looked at on login, so tokens handed out earlier have to be ended here.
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
  banner: {
    usage: 'banner WORDS [link=LINK] [priority=N] [to=NUMBER]   flies over every page, of everybody or of one',
    run({ world, messages }, words) {
      // Only these three prefixes make an option; a word such as "a=b" stays part of the text.
      const isOption = (word: string) => /^(link|priority|to)=/.test(word)
      // The capturing group splits at the first "=" only: "link=x?a=b" gives "link", "x?a=b" and
      // an empty rest, and fromEntries takes the first two.
      const { link = '', priority, to } = Object.fromEntries(words.filter(isOption).map((word) => word.split(/=(.*)/s)))
      const text = words.filter((word) => !isOption(word)).join(' ')
      const banner = FlyBannerModel.of({
        avatars: Object.values(world.people)
          .map((person) => person.avatar)
          .filter(Boolean)
          .slice(0, 2),
        elements: [FlyBannerElementModel.of({ text, color: '#FFFFFF' })],
        link,
        sceneType: link ? 2 : 1,
        priority: Number(priority ?? 0),
      })
      // Without `to` the recipient is undefined, which means everybody. An unknown number throws
      // in personOf before anything is sent.
      return `${messages.send('common_float_screen_message', banner, to ? personOf(world, to).id : undefined)} see it`
    },
  },
  'force-update': {
    usage: 'force-update on|off       holds everyone until they update',
    run({ world }, [state]) {
      world.isUpdateForced = state === 'on'
      return `forced update: ${world.isUpdateForced ? 'on' : 'off'}`
    },
  },
  set: {
    usage: `set NUMBER WHAT VALUE     ${Object.keys(changes).join(', ')}: a number, or on|off`,
    run({ world }, [phone, what = '', value = '']) {
      const person = personOf(world, phone)
      // Without hasOwn a word like "toString" would find a function that objects inherit. A
      // missing word is an empty text here and ends in the error that lists the choices.
      const change = Object.hasOwn(changes, what) && changes[what]
      if (!change) throw new Error(`set one of ${Object.keys(changes).join(', ')}`)
      // The value is converted before it is assigned, so a bad number throws and leaves the person
      // as they were.
      Object.assign(person, change(value))
      return `${person.nickname || person.phone}: ${what} ${value}`
    },
  },
  'new-dress': {
    usage: 'new-dress NUMBER          something arrived in the backpack',
    run({ world, messages }, [phone]) {
      const person = personOf(world, phone)
      const notice = SystemNotice.of({ title: '你收到了新装扮', extra: { business_type: 3 } })
      return `${messages.send('system_notice', notice, person.id)} of ${person.nickname}'s devices heard it`
    },
  },
  letters: {
    usage: 'letters                   grades, reports and feedback, the newest last',
    // One letter to a line. No letters join to an empty text, which `||` replaces.
    run: ({ world }) => world.letters.map((letter) => writeJson(letter)).join('\n') || 'nobody wrote',
  },
  'fetch-log': {
    usage: "fetch-log NUMBER          asks the person's app for its log",
    run({ world, messages }, [phone]) {
      // `send` answers with how many heard it, and 0 means that no log will come. The log itself
      // arrives later, so reading it is a command of its own.
      const asked = messages.send('take_persistent_log', {}, personOf(world, phone).id)
      return asked > 0 ? `asked; soon: npm run cloud -- read-log ${phone}` : 'the person is not here now'
    },
  },
  'read-log': {
    usage: 'read-log NUMBER           prints the last log that came',
    run: ({ world, folder }, [phone]) => readLog(world, folder, personOf(world, phone).id),
  },
}

/**
 * An unknown name, or none, is no error: it prints how each command is used.
 */
export function runCommand(outside: Outside, [name = '', ...words]: string[]): string {
  const command = Object.hasOwn(commands, name) ? commands[name] : undefined
  if (command) return command.run(outside, words)
  return Object.values(commands)
    .map((one) => `npm run cloud -- ${one.usage}`)
    .join('\n')
}
