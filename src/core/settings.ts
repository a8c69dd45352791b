import settings from '../../settings.json' with { type: 'json' }

/** Hosts and keys of the services. An empty host means the address that served the app. */
export { settings }

export type Environment = keyof typeof settings.apiHosts

export function baseUrlFor(environment: Environment): string {
  const host = settings.apiHosts[environment]
  return host ? `https://${host}` : (globalThis.location?.origin ?? '')
}

/** Where the pictures and documents are that the app is published with. */
export const mediaUrl = () => (settings.mediaHost ? `https://${settings.mediaHost}` : baseUrlFor('prod'))

/** The local cloud's stand-in for a third-party service that the settings do not name. */
export const outsideUrl = (name: string) => `${baseUrlFor('prod')}/outside/${name}`
