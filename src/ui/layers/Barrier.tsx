import type { CSSProperties, Ref } from 'preact'
import { useRef } from 'preact/hooks'

interface Props {
  class: string
  style?: CSSProperties
  ref?: Ref<HTMLDivElement>
  onTap?: (() => void) | null
}

/** The dark around a sheet or a dialog. It answers only a finger that came down on it, not one that held a picture. */
export function Barrier({ onTap, ...look }: Props) {
  const isTouched = useRef(false)
  return (
    <div
      {...look}
      onPointerDown={() => {
        isTouched.current = true
      }}
      onClick={() => {
        if (isTouched.current) onTap?.()
        isTouched.current = false
      }}
    />
  )
}
