/**
 * For whatever takes its time to follow a wish. `next` compares what runs with what is wished now and begins the next
 * thing that is missing; null: all is as wished. Call the result whenever a wish has changed. One thing is begun at a
 * time, and after each wait all is compared again: no wish gets lost meanwhile, and nothing opens twice.
 */
export function keepAsWished(next: () => Promise<unknown> | null): () => void {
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
