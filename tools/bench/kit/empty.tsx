// The least that the same tools can build: one thing to tap, and the words that its address brings. Chinese ones cost a
// phone much time, whoever shows them.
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
const words = decodeURIComponent(location.hash.slice(1)).split('\n')
render(
  <div style="font: 14px system-ui, sans-serif">
    {words.map((line) => (
      <p key={line}>{line}</p>
    ))}
    <Tick />
  </div>,
  document.getElementById('app')!,
)
