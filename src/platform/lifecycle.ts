export type LifecycleState = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached'

/** Tells when the app comes to the front, leaves it, or ends. */
export function listenLifecycle(hear: (state: LifecycleState) => void): () => void {
  let last: LifecycleState | null = null
  const tell = (state: LifecycleState) => {
    if (state === last) return
    last = state
    hear(state)
  }
  const events: [EventTarget, string, () => void][] = [
    [document, 'visibilitychange', () => tell(document.hidden ? 'paused' : 'resumed')],
    // A web page inside the app takes the focus as well: then the document keeps it.
    [globalThis, 'blur', () => document.hidden || document.hasFocus() || tell('inactive')],
    [globalThis, 'focus', () => document.hidden || tell('resumed')],
    [globalThis, 'pagehide', () => tell('detached')],
  ]
  for (const [target, name, listen] of events) target.addEventListener(name, listen)
  if (!document.hidden) queueMicrotask(() => tell('resumed'))
  return () => {
    for (const [target, name, listen] of events) target.removeEventListener(name, listen)
  }
}

/** Runs right before the next frame, so that a big change costs one frame and not two; at once in a hidden tab. */
export function beforeFrame(run: () => void) {
  if (globalThis.document?.hidden === false) requestAnimationFrame(run)
  else run()
}
