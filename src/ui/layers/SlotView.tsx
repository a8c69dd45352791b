import { useErrorBoundary } from 'preact/hooks'
import type { Slot } from '../../core/Slot'
import { tr } from '../../core/translations'
import { Spinner } from '../Spinner'

/**
 * Draws a slot: its view, a spinner if loading takes long, or a button to try again. A view that throws while it is
 * drawn fails alone, and the rest of the page goes on.
 */
export function SlotView({ slot }: { slot: Slot<any, any> }) {
  useErrorBoundary((error) => {
    slot.fail(error)
    reportError(error) // it is caught here, and belongs in the crash reports all the same
  })
  const content = slot.content.value
  if (content.at === 'ready') return <Drawn draw={content.draw} />
  return (
    <div class="grid size-full min-h-120 place-items-center">
      {content.at === 'loading' ? (
        <Spinner isLate />
      ) : (
        // The content of a sheet or a dialog brings its own background: without it this needs one.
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

// A component of its own: signals that the view reads redraw the view, not the slot.
export const Drawn = ({ draw }: { draw: Extract<Slot['content']['value'], { at: 'ready' }>['draw'] }) => draw()
