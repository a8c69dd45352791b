import './shine.css'
import type { ComponentChildren } from 'preact'

interface Props {
  color?: string
  /** How wide the light is. */
  size?: number
  isOn?: boolean
  /** Again and again, as long as `isOn`. */
  isRepeated?: boolean
  /** The rounded corners of the content, which cut the light as well. */
  class?: string
  children: ComponentChildren
}

/** A light that sweeps over a button to draw the eye. */
export const ShineSweepEffect = ({
  color = '#fff',
  size = 30,
  isOn = true,
  isRepeated = false,
  class: look = '',
  children,
}: Props) => (
  <div class={`shine ${look}`}>
    {children}
    {isOn && (
      <div class="shine-path" style={{ animationIterationCount: isRepeated ? 'infinite' : 1 }}>
        <div class="shine-light" style={{ width: `${size}px`, '--light': color }} />
      </div>
    )}
  </div>
)
