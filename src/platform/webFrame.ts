/** Both sides begin with it. */
export const HELLO = 'hello'

/** Tells a page something. What it does not live to hear is lost. */
export type Tell = (text: string) => void

interface Door {
  /** Whose pages may speak with the app. Every other page only shows. */
  friends: readonly string[]
  /** What a friend's page may use of the device: 'camera', 'microphone'. */
  devices?: readonly string[]
  /** A friend's page has come. The answer hears what it says. */
  onHello(tell: Tell): (text: string) => void
  /** A page has loaded, with or without having said hello. */
  onLoad(hasSpoken: boolean): void
  /** There is no page: nobody answers at its address. */
  onGone(): void
}

/**
 * A web page inside the app, kept out of it by its frame. A friend's page speaks with the app through a port of its
 * own, in texts; `framedPage.ts` is the other end. Any other page has no port, no origin and no device.
 */
export class WebFrame {
  readonly element = document.createElement('iframe')
  readonly isFriend: boolean
  private port: MessagePort | null = null
  private hasSpoken = false

  constructor(
    private url: string,
    private door: Door,
  ) {
    this.isFriend = this.mayKnow(new URL(url).origin)
    const { element, isFriend } = this
    element.setAttribute('sandbox', `allow-scripts allow-forms${isFriend ? ' allow-same-origin' : ''}`)
    if (isFriend) this.allow(door.devices)
    else element.referrerPolicy = 'no-referrer'
    element.src = url
    element.addEventListener('load', this.hearLoad)
    addEventListener('message', this.hear)
  }

  /** Shows another page in the same frame, if that page may do just as much. What is there stays until it comes. */
  goTo(url: string, devices?: readonly string[]): boolean {
    const isSamePage = url.split('#')[0] === this.url.split('#')[0]
    if (isSamePage || !this.isFriend || !this.mayKnow(new URL(url).origin)) return false
    this.url = url
    this.hasSpoken = false
    this.allow(devices)
    // Anything else would add to the browser's history, and "back" would turn the page in place of closing it.
    this.element.contentWindow?.location.replace(url)
    return true
  }

  dispose() {
    removeEventListener('message', this.hear)
    this.element.removeEventListener('load', this.hearLoad)
    this.port?.close()
  }

  private allow(devices: readonly string[] = []) {
    this.element.allow = devices.map((device) => `${device} ${new URL(this.url).origin}`).join('; ')
  }

  // A page under the app's own address could read the whole app: it is nobody's friend.
  private mayKnow(origin: string) {
    return origin !== location.origin && this.door.friends.includes(origin)
  }

  private hear = ({ source, origin, data }: MessageEvent) => {
    const page = this.element.contentWindow
    if (data !== HELLO || !page || source !== page || !this.isFriend || !this.mayKnow(origin)) return
    this.port?.close()
    this.hasSpoken = true
    const port = answerHello(page, origin, (text) => hearPage(text))
    const hearPage = this.door.onHello((text) => port.postMessage(text))
    this.port = port
  }

  private hearLoad = async () => {
    const { url } = this
    // The browser loads its own words for a page that is not there, and does not tell.
    const isThere = this.hasSpoken || (await answers(url))
    if (url !== this.url) return
    // Its hello may have come meanwhile: that and this travel apart.
    if (isThere || this.hasSpoken) this.door.onLoad(this.hasSpoken)
    else this.door.onGone()
    this.hasSpoken = false // whatever comes next in this frame has to say hello itself
  }
}

/** Gives a page that has said hello its end of a port, and hears what it says there. The answer is the other end. */
export function answerHello(page: Window, origin: string, hear: (text: string) => void): MessagePort {
  const { port1, port2 } = new MessageChannel()
  port1.onmessage = ({ data: texts }) => {
    if (Array.isArray(texts)) for (const text of texts) if (typeof text === 'string') hear(text)
  }
  page.postMessage(HELLO, origin, [port2])
  return port1
}

const answers = (url: string) =>
  fetch(url, { method: 'HEAD', mode: 'no-cors', credentials: 'omit', referrer: '' }).then(
    () => true,
    () => false,
  )
