import type { ComponentChildren } from 'preact'
import { useEffect, useRef } from 'preact/hooks'

const REST_MS = 150

/**
 * While something scrolls inside it wears the class `is-scrolling`. The small things that move in each card are not
 * seen then, and would cost the page a layer each.
 */
export function CalmBox({ class: look, children }: { class: string; children: ComponentChildren }) {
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
