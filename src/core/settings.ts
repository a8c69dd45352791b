import settings from '../../settings.json'

/** The outside's addresses and keys. An empty host stands for the address that served the app. */
export { settings }

export type Environment = keyof typeof settings.apiHosts

export function baseUrlFor(environment: Environment): string {
  const host = settings.apiHosts[environment]
  return host ? `https://${host}` : (globalThis.location?.origin ?? '')
}

/** Where the pictures and documents lie that the app is published with. */
export const mediaUrl = () => (settings.mediaHost ? `https://${settings.mediaHost}` : baseUrlFor('prod'))

/** A service of others. The local cloud takes the place of those that the settings do not name. */
export const outsideUrl = (name: string) => `${baseUrlFor('prod')}/outside/${name}`
