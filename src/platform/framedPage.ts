const HELLO = 'hello'

/**
 * For a page inside the app (`webFrame.ts`): opens its line. Nothing else is imported here, since it travels with the
 * page. The answer sends; what is said before the app has answered waits.
 */
export function callApp(hear: (text: string) => void): (text: string) => void {
  let port: MessagePort | null = null
  let waiting: string[] = []

  // Each journey costs as much as a small request: what is said in one go travels together.
  function send() {
    if (!port || waiting.length === 0) return
    port.postMessage(waiting)
    waiting = []
  }
  function answer({ source, data, ports }: MessageEvent) {
    if (source !== parent || data !== HELLO || !ports[0]) return
    removeEventListener('message', answer)
    port = ports[0]
    port.onmessage = (event) => hear(event.data)
    send()
  }
  addEventListener('message', answer)
  parent.postMessage(HELLO, '*')
  return (text) => {
    if (waiting.push(text) === 1) queueMicrotask(send)
  }
}
