import { LocalStore } from '../core/LocalStore'
import { storedModel } from '../core/storedModel'
import { int, list, Model, map, maybe, text } from '../models/Model'
import { deviceNow, serverNow } from '../platform/serverClock'

/** How long a request is repeated. The server remembers its answers for an hour. */
const LONGEST_MS = 30 * 60_000

/** A change that was sent and has no answer yet, as it lies on this device. */
export class KeptRequest extends Model('KeptRequest', {
  /** Who has sent it; 0: nobody was signed in. */
  account: int,
  method: text,
  path: text,
  parameters: map,
  data: maybe(map),
  /** What the person is told of in the end; empty: nothing. */
  what: text,
  replaces: text,
  /** The headers by which the server knows it again. */
  signature: map,
  sent_at: int,
}) {
  isSame({ signature }: KeptRequest) {
    return signature.Sign === this.signature.Sign
  }

  /** The same without what it says: it is only told of, and never sent. */
  get asMemory() {
    return this.with({ method: '', parameters: {}, data: null })
  }
  get isMemory() {
    return this.method === ''
  }

  /** The server may have forgotten it: it would do it again. A clock that was set meanwhile says nothing of its age. */
  get isTooOld() {
    const ages = [deviceNow() - this.sentAt, serverNow() - Number(this.signature.Timestamp)]
    return Math.min(...ages.map(Math.abs)) > LONGEST_MS
  }
}

export const keptRequests = (): readonly KeptRequest[] => storedModel('open_requests', list(KeptRequest)) ?? []

const store = (all: readonly KeptRequest[]) =>
  LocalStore.put(
    'open_requests',
    all.map((request) => request.toJson()),
  )

export function keepRequest(request: KeptRequest) {
  // Nobody will hear any more what other accounts have left behind.
  const others = keptRequests().filter(({ account, isTooOld }) => account === request.account || !isTooOld)
  store([...others, request])
}

/** False if it is gone already: another tab has had its answer. */
export function forgetRequest(request: KeptRequest): boolean {
  const all = keptRequests()
  const others = all.filter((other) => !other.isSame(request))
  if (others.length < all.length) store(others)
  return others.length < all.length
}
