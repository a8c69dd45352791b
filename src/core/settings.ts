import settings from '../../settings.json'

/** The outside's addresses and keys. An empty host stands for the address that served the app. */
export { settings }

export type Environment = keyof typeof settings.apiHosts

export function baseUrlFor(environment: Environment): string {
  const host = settings.apiHosts[environment]
  return host ? `https://${host}` : (globalThis.location?.origin ?? '')
}
