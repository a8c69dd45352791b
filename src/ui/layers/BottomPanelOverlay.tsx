import './panel.css'
import type { ComponentChildren } from 'preact'
import { useLayoutEffect, useRef } from 'preact/hooks'
import { followPull } from './followPull'
import { useModal } from './useModal'

interface Props {
  /** What a screen reader calls it. */
  label: string
  isVisible: boolean
  /** The person has tapped beside the panel, or pulled it down. */
  onDismiss: () => void
  children: ComponentChildren
}

/** A panel that slides up over a page. It is drawn when it first opens, and keeps its state when it closes. */
export function BottomPanelOverlay({ label, isVisible, onDismiss, children }: Props) {
  const dark = useRef<HTMLDivElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const dismiss = useRef(onDismiss)
  dismiss.current = onDismiss
  const overlay = useRef<HTMLDivElement>(null)
  useModal(overlay, isVisible, onDismiss)
  const wasOpened = useRef(false)
  wasOpened.current ||= isVisible

  useLayoutEffect(() => followPull(panel.current!, dark.current!, 1, () => dismiss.current()), [])
  useLayoutEffect(() => {
    // Wherever a finger has let it go, it moves on from there.
    if (!isVisible) panel.current!.style.transform = dark.current!.style.opacity = ''
  }, [isVisible])

  return (
    <div
      ref={overlay}
      class={`panel-overlay ${isVisible ? 'is-visible' : ''}`}
      inert={!isVisible}
      role="dialog"
      aria-label={label}
      tabIndex={-1}
    >
      <div ref={dark} class="panel-barrier" onClick={onDismiss} />
      <div ref={panel} class="panel">
        {wasOpened.current && children}
      </div>
    </div>
  )
}
