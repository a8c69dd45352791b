import { reactive } from '../core/reactive'

const said = reactive({ id: 0, text: '' })

/** Tells a screen reader what everybody else sees happen. It is heard whatever covers the page. */
export function announce(text: string) {
  said.value = { id: said.peek().id + 1, text }
}

export const Announcer = () => (
  <div class="sr-only" aria-live="polite">
    <span key={said.value.id}>{said.value.text}</span>
  </div>
)
