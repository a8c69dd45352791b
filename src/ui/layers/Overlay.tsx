import { useLayoutEffect, useRef } from 'preact/hooks'
import type { Layer } from '../../core/layers'
import { SlotView } from './SlotView'

/** Draws a sheet, a dialog or a drawer, and the barrier behind it: the dark that closes it at a tap. */
export function Overlay({ layer, look }: { layer: Layer; look: 'sheet' | 'dialog' | 'drawer' }) {
  const barrier = useRef<HTMLDivElement>(null)
  const body = useRef<HTMLDivElement>(null)
  const { isDismissible = true, barrierOpacity = 0.5 } = layer.route
  // One whose content failed to load can always be closed.
  const mayClose = isDismissible || layer.slot.content.value.at === 'failed'

  useLayoutEffect(() => takeOverBarrier(barrier.current!), [])
  useLayoutEffect(() => {
    if (look !== 'sheet' || !mayClose) return
    const [sheet, dark] = [body.current!, barrier.current!]
    let end = () => {}
    let isOver = false
    // Loaded with the first sheet: the login page has none, and starts faster without it.
    import('./pullToClose').then(
      ({ pullToClose }) => {
        if (!isOver) end = pullToClose(sheet, dark, barrierOpacity, () => layer.close())
      },
      () => {}, // a tap beside the sheet closes it all the same
    )
    return () => {
      isOver = true
      end()
    }
  }, [layer, look, mayClose, barrierOpacity])

  return (
    <>
      <div
        ref={barrier}
        class="layer-barrier"
        style={{ opacity: barrierOpacity }}
        onClick={mayClose ? () => layer.close() : undefined}
      />
      <div ref={body} class={`layer-${look}`}>
        <SlotView slot={layer.slot} />
      </div>
    </>
  )
}

/** When one sheet follows another, the new barrier starts as dark as the old one was, or the page would flash. */
function takeOverBarrier(barrier: HTMLElement) {
  const ended = document.querySelectorAll<HTMLElement>(':is(.is-leaving, .is-replaced) > .layer-barrier')
  for (const before of ended) {
    barrier.style.setProperty('--dark-before', getComputedStyle(before).opacity)
    before.style.visibility = 'hidden'
  }
}
