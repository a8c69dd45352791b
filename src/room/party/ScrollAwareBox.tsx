import type { ComponentChildren } from 'preact'
import { useEffect, useRef } from 'preact/hooks'

const REST_MS = 150

/**
 * Has the class `is-scrolling` while something scrolls inside. The small animations in each card stop then: nobody sees
 * them, and each would cost a layer.
 */
export function ScrollAwareBox({ class: look, children }: { class: string; children: ComponentChildren }) {
  const box = useRef<HTMLDivElement>(null)
  useEffect(() => {
    const { classList } = box.current!
    let timer: ReturnType<typeof setTimeout> | undefined
    const calm = () => {
      classList.add('is-scrolling')
      clearTimeout(timer)
      timer = setTimeout(() => classList.remove('is-scrolling'), REST_MS)
    }
    const life = new AbortController()
    box.current!.addEventListener('scroll', calm, { capture: true, passive: true, signal: life.signal })
    return () => {
      life.abort()
      clearTimeout(timer)
    }
  }, [])
  return (
    <div ref={box} class={look}>
      {children}
    </div>
  )
}
