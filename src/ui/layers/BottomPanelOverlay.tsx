import './panel.css'
import type { ComponentChildren } from 'preact'
import { useRef } from 'preact/hooks'
import { Barrier } from './Barrier'

interface Props {
  isVisible: boolean
  /** The person has tapped beside the panel. */
  onDismiss: () => void
  children: ComponentChildren
}

/** A panel that slides up over a page. It is drawn when it first opens, and keeps its state when it closes. */
export function BottomPanelOverlay({ isVisible, onDismiss, children }: Props) {
  const wasOpened = useRef(false)
  wasOpened.current ||= isVisible
  return (
    <div class={`panel-overlay ${isVisible ? 'is-visible' : ''}`} inert={!isVisible}>
      <Barrier class="panel-barrier" onTap={onDismiss} />
      <div class="panel">{wasOpened.current && children}</div>
    </div>
  )
}
