// The least that the same tools can build: one thing to tap.
import { signal } from '@preact/signals'
import { render } from 'preact'

const isTicked = signal(false)
const Tick = () => (
  <button
    type="button"
    role="checkbox"
    aria-checked={isTicked.value}
    onClick={() => {
      isTicked.value = !isTicked.value
    }}
  >
    tick
  </button>
)
render(<Tick />, document.getElementById('app')!)
