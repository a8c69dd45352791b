/** Calls `run` once the signal is aborted, or at once if it is already. Returns what ends the waiting. */
export function onAbort(signal: AbortSignal | undefined, run: () => void): () => void {
  signal?.addEventListener('abort', run)
  if (signal?.aborted) run()
  return () => signal?.removeEventListener('abort', run)
}
