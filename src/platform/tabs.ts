import { deviceSuffix } from './device'

/** Sends messages to the app's other tabs on this device, for one topic. A tab does not get its own. */
export interface TabConnection<Words> {
  tell(words: Words): void
  listen(hear: (words: Words) => void): () => void
}

export function openTabConnection<Words>(topic: string): TabConnection<Words> {
  const channel = new BroadcastChannel(topic + deviceSuffix())
  return {
    tell: (words) => channel.postMessage(words),
    listen(hear) {
      const receive = (event: MessageEvent<Words>) => hear(event.data)
      channel.addEventListener('message', receive)
      return () => channel.removeEventListener('message', receive)
    },
  }
}
