// The cloud has another address for each device that looks at it: the world keeps its addresses without a host.
const HERE = 'cloud:/'

const LONGEST_ADDRESS = 300
const MOST_ALONG = 20

/** Whether something lies here. Elsewhere it would tell its owner who looks at it. */
export const isHere = (address: string) => address.startsWith(HERE) && address.length <= LONGEST_ADDRESS

/** The same for what somebody sends along with their words. */
export const areHere = (addresses: readonly string[]) => addresses.length <= MOST_ALONG && addresses.every(isHere)

export const withHost = (text: string, url: string) => text.replaceAll(HERE, `${new URL(url).origin}/`)
export const withoutHost = (text: string, url: string) => text.replaceAll(`${new URL(url).origin}/`, HERE)
