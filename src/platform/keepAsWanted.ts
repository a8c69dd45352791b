/**
 * For whatever takes its time to follow what somebody wants. `next` compares what runs with what is wanted now and begins
 * the next thing that is missing; null: all is as wanted. Call the result whenever that has changed. One thing is begun at
 * a time, and after each wait all is compared again: no change gets lost meanwhile, and nothing opens twice.
 */
export function keepAsWanted(next: () => Promise<unknown> | null): () => void {
  let isBusy = false
  return async () => {
    if (isBusy) return
    isBusy = true
    try {
      while (true) {
        const begun = next()
        if (!begun) return
        await begun
      }
    } finally {
      isBusy = false
    }
  }
}
