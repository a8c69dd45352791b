import { LocalStore } from '../core/LocalStore'
import { storedModel } from '../core/storedModel'
import { int, list, Model, map, maybe, text } from '../models/Model'

/** A change that was sent and has no answer yet, as it lies on this device. */
export class KeptRequest extends Model('KeptRequest', {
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
}) {}

const endingOf = (account: number) => ({ suffix: `_${account}` })

export const keptRequests = (account: number): readonly KeptRequest[] =>
  storedModel('open_requests', list(KeptRequest), endingOf(account)) ?? []

function store(account: number, all: readonly KeptRequest[]) {
  const json = all.map((request) => request.toJson())
  LocalStore.put('open_requests', json, endingOf(account))
}

export const keepRequest = (account: number, request: KeptRequest) =>
  store(account, [...keptRequests(account), request])

export const isSameRequest = (one: KeptRequest, other: KeptRequest) => one.signature.Sign === other.signature.Sign

/** False if it is gone already: another tab has had its answer. */
export function forgetRequest(account: number, request: KeptRequest): boolean {
  const all = keptRequests(account)
  const others = all.filter((other) => !isSameRequest(other, request))
  const isFound = others.length < all.length
  if (isFound) store(account, others)
  return isFound
}
