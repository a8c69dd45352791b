import './panel.css'
import type { ComponentChildren } from 'preact'
import { useLayoutEffect, useRef } from 'preact/hooks'
import { pullToClose } from './pullToClose'
import { useModal } from './useModal'

interface Props {
  /** What a screen reader calls it. */
  label: string
  isVisible: boolean
  /** Called when the person taps beside the panel, or pulls it down. */
  onDismiss: () => void
  children: ComponentChildren
}

/** A panel that slides up over a page and is no layer. Drawn when it first opens, it keeps its state when closed. */
export function BottomPanelOverlay({ label, isVisible, onDismiss, children }: Props) {
  const barrier = useRef<HTMLDivElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const dismiss = useRef(onDismiss)
  dismiss.current = onDismiss
  const overlay = useRef<HTMLDivElement>(null)
  useModal(overlay, isVisible, onDismiss)
  const wasOpened = useRef(false)
  wasOpened.current ||= isVisible

  useLayoutEffect(() => pullToClose(panel.current!, barrier.current!, 1, () => dismiss.current()), [])
  useLayoutEffect(() => {
    // Closing goes on from where a finger has let the panel go.
    if (!isVisible) panel.current!.style.transform = barrier.current!.style.opacity = ''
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
      <div ref={barrier} class="panel-barrier" onClick={onDismiss} />
      <div ref={panel} class="panel">
        {wasOpened.current && children}
      </div>
    </div>
  )
}
