import type { ComponentChildren } from 'preact'
import { useRef } from 'preact/hooks'
import { AppImage } from '../picture/AppImage'

interface Props {
  source: string
  label: string
  onTap: () => void
  durationMs?: number
  size?: number
  /** Recolours the icon, where its own colour could not be seen. */
  color?: string
  /** Stands beside the icon. */
  children?: ComponentChildren
}

/** An icon that turns once at every tap: the dice of suggested texts. */
export function SpinningIconButton({ source, label, onTap, durationMs = 500, size = 24, color, children }: Props) {
  const icon = useRef<HTMLSpanElement>(null)
  const tap = () => {
    icon.current?.animate([{ rotate: '0deg' }, { rotate: '-360deg' }], { duration: durationMs, easing: 'ease-in-out' })
    onTap()
  }
  return (
    <button type="button" class="flex h-40 min-w-40 items-center justify-center gap-4" aria-label={label} onClick={tap}>
      <span ref={icon}>
        <AppImage source={source} width={size} height={size} color={color} />
      </span>
      {children}
    </button>
  )
}
