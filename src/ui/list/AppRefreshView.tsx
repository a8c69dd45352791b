import './refresh.css'
import type { ComponentChildren } from 'preact'
import { useEffect, useRef } from 'preact/hooks'
import { AppImage } from '../picture/AppImage'
import { unfoldedTexts } from '../unfoldedTexts'
import { PullToRefresh } from './PullToRefresh'

interface Props {
  /** Runs when the content is pulled down and let go; its promise keeps the indicator. */
  onRefresh?: (() => Promise<unknown>) | null
  /** The top of the indicator, in pixels: below a header that lies over the content. */
  offset?: number
  /** Called with how far the content is pulled: what lies behind may stretch. */
  onPull?: (pulled: number) => void
  class?: string
  children: ComponentChildren
}

/** A scroll area that is pulled down to refresh. */
export function AppRefreshView({ onRefresh, onPull, offset = 0, class: look = '', children }: Props) {
  const view = useRef<HTMLDivElement>(null)
  const refresh = useRef(onRefresh)
  refresh.current = onRefresh
  const pullListener = useRef(onPull)
  pullListener.current = onPull
  const canRefresh = Boolean(onRefresh)

  useEffect(() => {
    if (!canRefresh) return
    const pull = new PullToRefresh(
      view.current!,
      async () => {
        const unfolded = unfoldedTexts()
        await refresh.current!()
        unfolded.value = new Set()
      },
      (pulled) => pullListener.current?.(pulled),
    )
    return () => pull.dispose()
  }, [canRefresh])

  return (
    <div ref={view} class="refresh-view">
      {canRefresh && (
        <div class="refresh-band" style={{ top: `${offset}px` }}>
          <AppImage source="assets/lottie/loading.json" width={40} height={40} />
        </div>
      )}
      <div class={`refresh-area scroll-area ${look}`}>{children}</div>
    </div>
  )
}
