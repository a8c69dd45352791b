import type { World } from '../World'

export interface Outside {
  world: World
  /** Where uploaded files lie. */
  folder: string
}

/** What the outside would do on its own, for people and for tests: `npm run cloud -- ban 13800000001 60`. */
export interface Command {
  usage: string
  run(outside: Outside, words: string[]): string
}

type Commands = Readonly<Record<string, Command>>

/** Runs a command as one step. One that nobody knows gets a list of them all. */
export function runCommand(commands: Commands, outside: Outside, [name = '', ...words]: string[]): string {
  const command = Object.hasOwn(commands, name) ? commands[name] : undefined
  if (command) return outside.world.step(() => command.run(outside, words))
  return Object.values(commands)
    .map((one) => `npm run cloud -- ${one.usage}`)
    .join('\n')
}
