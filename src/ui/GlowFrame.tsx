import type { ComponentChildren } from 'preact'

interface Props {
  color: string
  /** Its corners and size. */
  class?: string
  children: ComponentChildren
}

/** A card whose edge glows inwards. */
export const GlowFrame = ({ color, class: look = 'rounded-16', children }: Props) => (
  <div
    class={`overflow-hidden ${look}`}
    style={{
      boxShadow: `inset 0 0 0 1px ${color}, inset 0 0 calc(7 * var(--scale)) calc(7 * var(--scale)) color-mix(in srgb, ${color} 33%, transparent)`,
    }}
  >
    {children}
  </div>
)
