import { useLayoutEffect, useRef } from 'preact/hooks'
import type { Layer } from '../../core/layers'
import { SlotView } from './SlotView'

/** A sheet, a dialog or a drawer, and the dark around it. */
export function Overlay({ layer, look }: { layer: Layer; look: 'sheet' | 'dialog' | 'drawer' }) {
  const dark = useRef<HTMLDivElement>(null)
  const body = useRef<HTMLDivElement>(null)
  const { isDismissible = true, barrierOpacity = 0.5 } = layer.route
  // What cannot be shown keeps nobody.
  const mayClose = isDismissible || layer.slot.content.value.at === 'failed'

  useLayoutEffect(() => takeOverDark(dark.current!), [])
  useLayoutEffect(() => {
    if (look !== 'sheet' || !mayClose) return
    const [sheet, dimmed] = [body.current!, dark.current!]
    let end = () => {}
    let isOver = false
    // It comes with the first sheet: the login page has none.
    import('./followPull').then(
      ({ followPull }) => {
        if (!isOver) end = followPull(sheet, dimmed, barrierOpacity, () => layer.close())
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
        ref={dark}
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

/** One sheet follows another: the dark of the first becomes that of the second, and the page does not flash. */
function takeOverDark(dark: HTMLElement) {
  const ended = document.querySelectorAll<HTMLElement>(':is(.is-leaving, .is-replaced) > .layer-barrier')
  for (const before of ended) {
    dark.style.setProperty('--dark-before', getComputedStyle(before).opacity)
    before.style.visibility = 'hidden'
  }
}
