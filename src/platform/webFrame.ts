/**
 * Shows a web page in a sandboxed frame. Trusted ones exchange texts with the app through a port; `framedPage.ts` is
 * their end. Any other page has no port, no origin and no camera.
 */
export class WebFrame {
  readonly element = document.createElement('iframe')
  private port: MessagePort | null = null
  private hasSpoken = false

  constructor(
    private url: string,
    private door: Door,
  ) {
    const { element } = this
    const { isTrusted } = door
    const sandbox = `allow-scripts allow-forms${isTrusted ? ' allow-same-origin' : ''}`
    element.setAttribute('sandbox', sandbox)
    if (isTrusted) {
      this.allow(door.devices)
      element.src = url
    } else element.srcdoc = keptOnItsHost(url, sandbox)
    element.addEventListener('load', this.hearLoad)
    addEventListener('message', this.hear)
  }

  /** Loads another page of the same origin in a trusted frame. False: the page needs a new one. */
  goTo(url: string, devices?: readonly string[]): boolean {
    const isSamePage = url.split('#')[0] === this.url.split('#')[0]
    if (isSamePage || !this.door.isTrusted || new URL(url).origin !== this.origin) return false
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
    this.element.allow = devices.map((device) => `${device} ${this.origin}`).join('; ')
  }

  private get origin() {
    return new URL(this.url).origin
  }

  private hear = ({ source, origin, data }: MessageEvent) => {
    const page = this.element.contentWindow
    if (data === LEADS_AWAY && page && source === page && !this.door.isTrusted) return this.door.onLeadsAway()
    if (data !== HANDSHAKE || !page || source !== page || !this.door.isTrusted || origin !== this.origin) return
    this.port?.close()
    this.hasSpoken = true
    const port = answerHandshake(page, origin, (text) => hearPage(text))
    const hearPage = this.door.onHandshake((text) => port.postMessage(text))
    this.port = port
  }

  private hearLoad = async () => {
    const { url } = this
    // For a missing page the browser loads its own error page, and fires "load" as well.
    const isThere = this.hasSpoken || (await answers(url))
    if (url !== this.url) return
    // Its hello may have arrived while the address was checked.
    if (isThere || this.hasSpoken) this.door.onLoad(this.hasSpoken)
    else this.door.onGone()
    this.hasSpoken = false // whatever comes next in this frame has to say hello itself
  }
}

/** The first message of the page, and of the app. */
export const HANDSHAKE = 'hello'

/** Sends a text to a page. It is lost if the page has gone. */
export type Tell = (text: string) => void

interface Door {
  /** Whether the page may talk to the app. Others are only shown. */
  isTrusted: boolean
  /** What a trusted page may use: 'camera', 'microphone'. */
  devices?: readonly string[]
  /** A page from there has connected. Gives the function that gets its texts. */
  onHandshake(tell: Tell): (text: string) => void
  /** A page has loaded, with or without having said hello. */
  onLoad(hasSpoken: boolean): void
  /** The page could not be loaded. */
  onGone(): void
  /** A page that isn't trusted was about to lead to another host, and has ended. */
  onLeadsAway(): void
}

/** What the frame around a stranger's page says once it has kept that from leaving its host. */
const LEADS_AWAY = 'leads away'

/**
 * A document with a frame that shows only this host. The app names the host above it, and would never learn that the page
 * has led on: to a login that looks like that of the host.
 */
function keptOnItsHost(url: string, sandbox: string): string {
  const { protocol, host } = new URL(url)
  const page = Object.assign(document.createElement('iframe'), { src: url, title: host, referrerPolicy: 'no-referrer' })
  page.setAttribute('sandbox', sandbox)
  const name = host.replace(/^www\./, '')
  return `<!doctype html>
    <meta http-equiv="Content-Security-Policy" content="frame-src ${protocol}//${name} ${protocol}//www.${name}">
    <style>html, body, iframe { display: block; width: 100%; height: 100%; margin: 0; border: 0 }</style>
    <script>addEventListener('securitypolicyviolation', () => parent.postMessage('${LEADS_AWAY}', '*'))</script>
    ${page.outerHTML}`
}

/** Answers a page that has said hello with its end of a port, and gives the app's end. `hear` gets the page's texts. */
export function answerHandshake(page: Window, origin: string, hear: (text: string) => void): MessagePort {
  const { port1, port2 } = new MessageChannel()
  port1.onmessage = ({ data: texts }) => {
    if (Array.isArray(texts)) for (const text of texts) if (typeof text === 'string') hear(text)
  }
  page.postMessage(HANDSHAKE, origin, [port2])
  return port1
}

const LIMIT_MS = 10_000

const answers = (url: string) =>
  fetch(url, {
    method: 'HEAD',
    mode: 'no-cors',
    credentials: 'omit',
    referrer: '',
    signal: AbortSignal.timeout(LIMIT_MS),
  }).then(
    () => true,
    () => false,
  )
