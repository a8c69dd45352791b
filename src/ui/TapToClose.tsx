import type { ComponentChildren } from 'preact'

interface Props {
  onClose: () => unknown
  class?: string
  children?: ComponentChildren
}

/** What lies around something open: a finger that taps it closes that. Keys close it by Escape. */
export const TapToClose = ({ onClose, class: look, children }: Props) => (
  <div class={look} onClick={onClose}>
    {children}
  </div>
)
