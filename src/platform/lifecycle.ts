export type LifecycleState = 'resumed' | 'inactive' | 'hidden' | 'paused' | 'detached'

/** Tells when the app comes to the front, leaves it, or ends. */
export function listenLifecycle(hear: (state: LifecycleState) => void): () => void {
  const events: [EventTarget, string, () => void][] = [
    [document, 'visibilitychange', () => hear(document.hidden ? 'paused' : 'resumed')],
    [globalThis, 'blur', () => hear('inactive')],
    [globalThis, 'pagehide', () => hear('detached')],
  ]
  for (const [target, name, tell] of events) target.addEventListener(name, tell)
  if (!document.hidden) queueMicrotask(() => hear('resumed'))
  return () => {
    for (const [target, name, tell] of events) target.removeEventListener(name, tell)
  }
}
