import { onChange } from './onChange'
import { isReachable, recoveryCount, reportNoAnswer } from './reachability'

/**
 * Code and pictures on a connection that died without a word never come: the browser waits for ever, asks for none of
 * them again meanwhile, and opens only a few connections to a host. So what is missing long after the server has answered
 * again is given up, with all else that the page is loading. Each of them then tries again as after any cut.
 */
export function watchForLostFiles() {
  const startAnew = () => {
    graceMs = GRACE_MS // what hung before says nothing of this cut
  }
  const stops = [onChange(recoveryCount, giveUpLostFiles), onChange(isReachable, startAnew)]
  return () => stops.forEach((stop) => void stop())
}

/** Whatever is only slow comes in this time after the server has answered others again. */
const GRACE_MS = 5000

let graceMs = GRACE_MS
const loadingCode = new Set<symbol>()

/** Loads code, so that `watchForLostFiles` knows of it. */
export async function loadCode<T>(load: () => Promise<T>): Promise<T> {
  const loading = Symbol()
  loadingCode.add(loading)
  try {
    return await load()
  } finally {
    loadingCode.delete(loading)
  }
}

/** Code and pictures that are on their way. Lazy pictures may only wait until they are seen. */
const findMissing = (): unknown[] => [
  ...loadingCode,
  ...[...(globalThis.document?.images ?? [])].filter(({ complete, loading }) => !complete && loading !== 'lazy'),
]

function giveUpLostFiles() {
  const missing = findMissing()
  if (missing.length === 0) return
  setTimeout(() => {
    const late = new Set(findMissing())
    if (!missing.some((file) => late.has(file))) return void (graceMs = GRACE_MS)
    graceMs *= 2 // on a slow connection they need longer
    globalThis.stop()
    reportNoAnswer()
  }, graceMs)
}
