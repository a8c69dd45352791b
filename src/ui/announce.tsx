import { useEffect } from 'preact/hooks'
import { reactive } from '../core/reactive'

const said = reactive({ id: 0, text: '' })

/** A screen reader may be saying something else until then. */
const SAID_MS = 7000

/** Tells a screen reader what everybody else sees happen. It is heard whatever covers the page. */
export function announce(text: string) {
  said.value = { id: said.peek().id + 1, text }
}

/** What was said goes: whoever walks over the page would hear it again. A label, not a text: a search would find it twice. */
export function Announcer() {
  const { id, text } = said.value
  useEffect(() => {
    const timer = setTimeout(() => (said.value = { id, text: '' }), SAID_MS)
    return () => clearTimeout(timer)
  }, [id])
  return (
    <div class="sr-only" aria-live="polite">
      {text && <span key={id} role="img" aria-label={text} />}
    </div>
  )
}
