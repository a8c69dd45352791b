import { withSize } from '../../src/models/pictureAddress'

// The cloud has another address for each device that looks at it: the world keeps its addresses without a host.
const HERE = 'cloud:/' // in place of the host

const LONGEST_ADDRESS = 300
const MOST_ADDRESSES = 20
/** In pixels: the largest face on such a page, on a dense screen. */
const FACE = 240

/** Whether a picture or sound lies in this cloud. The owner of another host would learn who looks at it. */
export const isHere = (address: string) => address.startsWith(HERE) && address.length <= LONGEST_ADDRESS

/** The same for all that somebody attaches. */
export const areHere = (addresses: readonly string[]) => addresses.length <= MOST_ADDRESSES && addresses.every(isHere)

export const withHost = (text: string, url: string) => text.replaceAll(HERE, `${new URL(url).origin}/`)
export const withoutHost = (text: string, url: string) => text.replaceAll(`${new URL(url).origin}/`, HERE)

/**
 * A face for a page that draws pictures itself. Never the original: a small file can take gigabytes from whoever sees it.
 */
export const smallFace = (address: string, url: string) =>
  address && withHost(withSize(address, { width: FACE, height: FACE }), url)
