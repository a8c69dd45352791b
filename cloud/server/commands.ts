import type { World } from '../World'

/** Brings about what the app alone can't, for people and for tests: `npm run cloud -- ban 13800000001 60`. */
export interface Command {
  usage: string
  run(context: CommandContext, words: string[]): string
}

interface CommandContext {
  world: World
  /** Where uploaded files lie. */
  folder: string
}

type Commands = Readonly<Record<string, Command>>

/** What people type to see what there is. */
const QUESTIONS = ['', 'help', '--help', '-h']

/** Runs a command as one step. Without one it gives a list of them all. */
export function runCommand(commands: Commands, context: CommandContext, [name = '', ...words]: string[]): string {
  const command = Object.hasOwn(commands, name) ? commands[name] : undefined
  if (command) return context.world.step(() => command.run(context, words))
  if (!QUESTIONS.includes(name)) throw new Error(`there is no command "${name}". All of them: npm run cloud`)
  return Object.values(commands)
    .map((one) => `npm run cloud -- ${one.usage}`)
    .join('\n')
}

/** Reads a number that somebody has typed: "6oo" is none. */
export function numberIn(value = ''): number {
  if (!/^\d+$/.test(value)) throw new Error(value ? `${value} is no number` : 'a number is missing')
  return Number(value)
}

export function isOn(value = ''): boolean {
  if (value !== 'on' && value !== 'off') throw new Error(`say on or off, not ${value || 'nothing'}`)
  return value === 'on'
}
