const HANDSHAKE = 'hello'

/**
 * For a web page inside the app: connects it to the app, whose side is `webFrame.ts`. Gives the function that sends a
 * text to the app; `hear` gets the app's texts. Import nothing here: the code is part of each such page.
 */
export function connectToApp(hear: (text: string) => void): (text: string) => void {
  let port: MessagePort | null = null
  let waiting: string[] = []

  // Each message costs as much as a small request: texts that are sent in one go travel together.
  function send() {
    if (!port || waiting.length === 0) return
    port.postMessage(waiting)
    waiting = []
  }
  function answer({ source, data, ports }: MessageEvent) {
    if (source !== parent || data !== HANDSHAKE || !ports[0]) return
    removeEventListener('message', answer)
    port = ports[0]
    port.onmessage = (event) => hear(event.data)
    send()
  }
  addEventListener('message', answer)
  parent.postMessage(HANDSHAKE, '*')
  return (text) => {
    if (waiting.push(text) === 1) queueMicrotask(send)
  }
}
