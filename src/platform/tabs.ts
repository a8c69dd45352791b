import { deviceSuffix } from './device'

/** A line between the tabs that one device has open, for one subject. Nobody hears their own words. */
export interface TabLine<Words> {
  tell(words: Words): void
  listen(hear: (words: Words) => void): () => void
}

export function openTabLine<Words>(subject: string): TabLine<Words> {
  const channel = new BroadcastChannel(subject + deviceSuffix())
  return {
    tell: (words) => channel.postMessage(words),
    listen(hear) {
      const receive = (event: MessageEvent<Words>) => hear(event.data)
      channel.addEventListener('message', receive)
      return () => channel.removeEventListener('message', receive)
    },
  }
}
