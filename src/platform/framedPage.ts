const HELLO = 'hello'

/**
 * For a page inside the app (`webFrame.ts`): opens its line. Nothing else is imported here, since it travels with the
 * page. The answer sends; what is said before the app has answered waits.
 */
export function callApp(hear: (text: string) => void): (text: string) => void {
  const waiting: string[] = []
  let send = (text: string): unknown => waiting.push(text)
  function answer({ source, data, ports: [port] }: MessageEvent) {
    if (source !== parent || data !== HELLO || !port) return
    removeEventListener('message', answer)
    port.onmessage = (event) => hear(event.data)
    send = (text) => port.postMessage(text)
    waiting.forEach(send)
  }
  addEventListener('message', answer)
  parent.postMessage(HELLO, '*')
  return (text) => void send(text)
}
