import { useErrorBoundary } from 'preact/hooks'
import type { Slot } from '../../core/Slot'
import { tr } from '../../core/translations'
import { Spinner } from '../Spinner'

/**
 * What stands in a slot: its view, a spinner that comes late, or a way to try again. A view that can't be drawn takes
 * nothing with it but its own slot.
 */
export function SlotView({ slot }: { slot: Slot<any, any> }) {
  useErrorBoundary((error) => {
    slot.fail(error)
    reportError(error) // caught or not, it is a crash to whoever mends it
  })
  const content = slot.content.value
  if (content.at === 'ready') return <Drawn draw={content.draw} />
  return (
    <div class="grid size-full min-h-120 place-items-center">
      {content.at === 'loading' ? (
        <Spinner isLate />
      ) : (
        // A sheet or a dialog would have brought its own ground.
        <button
          type="button"
          class="p-24 text-14 text-muted not-in-data-[look=page]:rounded-16 not-in-data-[look=page]:bg-sheet"
          onClick={content.retry}
        >
          {tr('加载失败，点击重试')}
        </button>
      )}
    </div>
  )
}

// A component of its own: what the view reads draws the view again, not the slot.
export const Drawn = ({ draw }: { draw: Extract<Slot['content']['value'], { at: 'ready' }>['draw'] }) => draw()
