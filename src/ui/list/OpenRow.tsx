import type { ComponentChildren } from 'preact'

interface Props {
  onOpen: () => unknown
  /** For one that can be read by itself. */
  role?: 'article'
  class?: string
  children: ComponentChildren
}

/**
 * A row or a card that opens something: a finger taps it anywhere beside its buttons. It needs a `RowLink` or a button, around its
 * text or its time, for keys and screen readers: a button around everything would swallow those inside.
 */
export const OpenRow = ({ onOpen, role, class: look, children }: Props) => (
  <div class={look} role={role} onClick={({ target }) => (target as Element).closest('button') || onOpen()}>
    {children}
  </div>
)

/** Opens the row that it stands in, as a tap beside it does. */
export const RowLink = ({ class: look = '', children }: { class?: string; children: ComponentChildren }) => (
  <span
    class={look}
    role="link"
    tabIndex={0}
    onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.click()}
  >
    {children}
  </span>
)
