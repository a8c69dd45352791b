import { oncePerLogin } from '../../core/oncePerLogin'
import type { Reactive } from '../../core/reactive'

/** Texts that were begun but not sent, by the id of the other. They are gone with the login. */
const drafts = oncePerLogin(() => new Map<number, string>())

/** Fills the row with what was begun for this person. Its end remembers what stands there by then. */
export function keepDraft({ text }: { text: Reactive<string> }, peer: number): () => void {
  const kept = drafts()
  text.value = kept.get(peer) ?? ''
  return () => void kept.set(peer, text.peek())
}
