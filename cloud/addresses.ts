// The cloud has another address for each device that looks at it: the world keeps its addresses without a host.
const HERE = 'cloud:/'

export const withHost = (text: string, url: string) => text.replaceAll(HERE, `${new URL(url).origin}/`)
export const withoutHost = (text: string, url: string) => text.replaceAll(`${new URL(url).origin}/`, HERE)
