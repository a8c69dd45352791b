import { LocalStore } from '../../core/LocalStore'
import { effect, type Reactive } from '../../core/reactive'

const KEY = 'chat_drafts'

/** Texts that were begun but not sent, by the id of the other. They outlast a reload, and are gone with the login. */
const drafts = () => LocalStore.get(KEY) ?? {}

/** Fills the row with what was begun for this person, and remembers what is written there. */
export function keepDraft({ text }: { text: Reactive<string> }, peer: number): () => void {
  text.value = String(drafts()[peer] ?? '')
  return effect(() => {
    const { [peer]: before = '', ...others } = drafts()
    if (text.value !== before) LocalStore.put(KEY, text.value ? { ...others, [peer]: text.value } : others)
  })
}
