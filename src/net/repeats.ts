import { LocalStore } from '../core/LocalStore'
import { KNOWS_REPEATS } from '../models/repeats'

const known = () => LocalStore.get('servers_that_know_repeats') ?? []

/** Whether a server does a request once, though it is sent again. It has said so in its last answer to this device. */
export const knowsRepeats = (server: string) => known().includes(server)

/** Call with each answer of the server itself. */
export function noteRepeats(server: string, { status, headers }: Response) {
  if (status >= 500) return // what is broken may forget to say so
  const isKnown = headers.has(KNOWS_REPEATS)
  if (isKnown === knowsRepeats(server)) return
  const others = known().filter((other) => other !== server)
  LocalStore.put('servers_that_know_repeats', isKnown ? [...others, server] : others)
}
