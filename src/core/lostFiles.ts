import { onChange } from './onChange'
import { graceForOthers, isReachable, isSendingFiles, reportNoAnswer, signCount } from './reachability'

/**
 * Code and pictures on a connection that died without a word never come: the browser waits for ever, asks for none of
 * them again meanwhile, and opens only a few connections to a host. So what is missing long after the server has answered
 * again is given up, with all else that the page is loading. Each of them then tries again as after any cut.
 */
export function watchForLostFiles() {
  let timer: ReturnType<typeof setTimeout> | undefined
  /** Something else has taken long meanwhile. */
  let hasNewDoubt = false
  /** The server could not be reached since all was there. */
  let wasCut = false
  const forget = () => {
    wasCut = true
    clearTimeout(timer)
    timer = undefined
    graceMs = GRACE_MS // what hung before says nothing of the next cut
  }
  const wait = (missing: readonly unknown[]) => {
    hasNewDoubt = false
    if (missing.length === 0) wasCut = false
    else timer = setTimeout(look, Math.max(graceMs, graceForOthers()), missing, isSendingFiles())
  }
  function look(missing: readonly unknown[], wasSendingFiles: boolean) {
    timer = undefined
    const isBehindFile = (wasSendingFiles || isSendingFiles()) && !wasCut
    const onTheirWay = new Set(findMissing())
    const late = missing.filter((file) => onTheirWay.has(file))
    if (late.length === 0) graceMs = GRACE_MS
    // While some of them come, the others are only slow: what has come of them would be lost. So would what is being sent.
    if (late.length < missing.length || isBehindFile) return wait(hasNewDoubt ? [...onTheirWay] : late)
    wasCut = false
    graceMs *= 2 // on a slow connection they need longer
    globalThis.stop()
    reportNoAnswer()
  }
  const begin = () => {
    if (timer) hasNewDoubt = true
    else wait(findMissing())
  }
  const stops = [onChange(isReachable, (isBack) => isBack || forget()), onChange(signCount, begin), forget]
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

/** Settles once nothing is on its way that the person waits for. On a slow connection, what is loaded ahead would delay it. */
export async function untilAllIsLoaded() {
  while (findMissing().length > 0) await new Promise((look) => setTimeout(look, LOOK_MS))
}

const LOOK_MS = 200
