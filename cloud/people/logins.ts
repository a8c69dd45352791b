import { randomBytes } from 'node:crypto'
import { issueCertificationTicket } from '../pages/certification'
import type { Table } from '../store/Table'
import type { World } from '../World'

// The tokens by which the cloud knows who asks.

declare module '../World' {
  interface World {
    /** Who holds which token, and since when. */
    logins: Table<number, [person: number, token: string]>
  }
}

/** Gives the token of a new login. It begins with the id of the person. */
export function startLogin(world: World, person: number): string {
  issueCertificationTicket(world, person)
  const token = `${person}.${randomBytes(24).toString('base64url')}`
  world.logins.put([person, token], Date.now())
  return token
}

/** Whose login a token belongs to; undefined once that has ended. */
export function holderOf(world: World, token: string): number | undefined {
  const person = Number.parseInt(token, 10) || 0
  return world.logins.has([person, token]) ? person : undefined
}

export function endLogins(world: World, person: number) {
  world.logins.removeAll({ under: [person] })
  world.afterwards(() => world.connections?.endWithLogin(person))
}
