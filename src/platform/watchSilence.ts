/** Gives up once there was no sign for so long. What is slow may take its time: each sign lets the time begin anew. */
export function watchSilence(ms: number, giveUp: () => unknown) {
  let timer = setTimeout(giveUp, ms)
  let hasEnded = false
  return {
    noteSign() {
      if (hasEnded) return
      clearTimeout(timer)
      timer = setTimeout(giveUp, ms)
    },
    end() {
      hasEnded = true
      clearTimeout(timer)
    },
  }
}
