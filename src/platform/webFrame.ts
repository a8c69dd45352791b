/** Both sides begin with it. */
const HELLO = 'hello'

interface Door {
  /** Whose pages may speak with the app. Every other page only shows. */
  friends: readonly string[]
  /** What a friend's page may use of the device. */
  devices?: readonly ('camera' | 'microphone')[]
  /** A friend's page has come. What it is told goes to this very page, and is lost when it has gone. */
  onHello(tell: (text: string) => void): void
  onText(text: string, tell: (text: string) => void): void
  /** Nothing more loads: there is a page, or the browser's own words for why there is none. */
  onLoad(): void
}

/**
 * A web page inside the app, kept out of it by its frame. A page of a friend speaks with the app through a port of its
 * own, in texts; `framedPage.ts` is the other end. Any other page has no port, no origin and no device.
 */
export class WebFrame {
  readonly element = document.createElement('iframe')
  private readonly isFriend: boolean
  private port: MessagePort | null = null

  constructor(
    private url: string,
    private door: Door,
  ) {
    this.isFriend = this.mayKnow(new URL(url).origin)
    const { element, isFriend } = this
    element.setAttribute('sandbox', `allow-scripts allow-forms${isFriend ? ' allow-same-origin' : ''}`)
    if (isFriend) element.allow = (door.devices ?? []).map((device) => `${device} ${new URL(url).origin}`).join('; ')
    else element.referrerPolicy = 'no-referrer'
    element.src = url
    element.addEventListener('load', door.onLoad)
    addEventListener('message', this.hear)
  }

  /** Shows another page in the same frame, if that page may do just as much. What is there stays until it comes. */
  goTo(url: string): boolean {
    const isSamePage = url.split('#')[0] === this.url.split('#')[0]
    if (isSamePage || !this.isFriend || !this.mayKnow(new URL(url).origin)) return false
    // Anything else would add to the browser's history, and "back" would turn the page in place of closing it.
    this.element.contentWindow?.location.replace(url)
    this.url = url
    return true
  }

  dispose() {
    removeEventListener('message', this.hear)
    this.element.removeEventListener('load', this.door.onLoad)
    this.port?.close()
  }

  // A page under the app's own address could read the whole app: it is nobody's friend.
  private mayKnow(origin: string) {
    return origin !== location.origin && this.door.friends.includes(origin)
  }

  private hear = ({ source, origin, data }: MessageEvent) => {
    const page = this.element.contentWindow
    if (data !== HELLO || !page || source !== page || !this.isFriend || !this.mayKnow(origin)) return
    const { port1, port2 } = new MessageChannel()
    const tell = (text: string) => port1.postMessage(text)
    port1.onmessage = (event) => typeof event.data === 'string' && this.door.onText(event.data, tell)
    this.port?.close()
    this.port = port1
    page.postMessage(HELLO, origin, [port2])
    this.door.onHello(tell)
  }
}
