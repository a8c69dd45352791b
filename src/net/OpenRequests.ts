import { masked } from '../models/fieldTypes'
import { readJson, writeJson } from '../models/json'
import { deviceNow, passedSince } from '../platform/serverClock'
import type { RawAnswer, Request } from './client'
import { KeptRequest, keptRequests } from './KeptRequest'
import { currentAccount, OpenRequest } from './OpenRequest'
import { commonHeaders } from './sign'

/** The headers by which the server knows a request again. */
const SIGNATURE = ['Timestamp', 'Nonce', 'Sign', 'App-version']

/**
 * Sends changes that must take effect only once, such as payments. Who asks for the same thing before there is an answer
 * gets that one, and the person is told how it ends. Where the server knows a request again, it goes out again with one
 * signature until it is answered, and outlives the page and the app.
 */
export class OpenRequests {
  private all: readonly OpenRequest[] = []

  constructor(
    private send: (request: Request) => Promise<RawAnswer>,
    private timeout: number,
    /** Whether the server does a request once, though it comes again. */
    private knowsRepeats: () => boolean,
  ) {}

  ask(request: Request): Promise<RawAnswer> {
    const { replaces, isNewAfterMs } = request
    const others = this.ofAccount()
    const isPast = ({ isTooOld, sentAt }: KeptRequest) =>
      isTooOld || (isNewAfterMs !== undefined && passedSince(sentAt) >= isNewAfterMs)
    const same = others.find((other) => !isPast(other.request) && contentOf(other.request) === contentOf(request))
    // Otherwise a "follow" without an answer would be repeated after the person has unfollowed.
    for (const other of others) if (replaces && other !== same && other.request.replaces === replaces) other.drop()
    return (same ?? this.open(request)).answerWithin(this.timeout, request.signal)
  }

  /** Goes on with what the account has left open on this device, apart from what has been decided anew. */
  resume(replaces: string | null) {
    for (const open of this.ofAccount()) {
      if (replaces && open.request.replaces === replaces) open.drop()
      else void open.ask()
    }
  }

  has = (name: string) => this.ofAccount().some(({ request }) => [request.replaces, request.what].includes(name))

  /** Also what other tabs have sent, and what was open when the app was closed. */
  private ofAccount(): readonly OpenRequest[] {
    const account = currentAccount()
    const kept = keptRequests()
    const isKnown = (request: KeptRequest) => this.all.some((open) => open.isOpen && open.request.isSame(request))
    for (const request of kept) if (!isKnown(request)) this.add(request, { outlivesApp: true, wasSent: true })
    // What another tab has had the answer to is no longer kept.
    const isOpen = ({ isOpen, isKept, request }: OpenRequest) =>
      isOpen && (!isKept || kept.some((other) => other.isSame(request)))
    this.all = this.all.filter(isOpen)
    return this.all.filter(({ request }) => request.account === account)
  }

  private open({ method, path, parameters, data, countsOnce, replaces, hasOwnNumber = false }: Request) {
    const headers = commonHeaders()
    const account = currentAccount()
    const request = KeptRequest.of({
      account,
      method,
      path,
      parameters,
      data: data && (readJson(writeJson(data)) as typeof data),
      what: countsOnce === true ? undefined : countsOnce,
      replaces,
      signature: Object.fromEntries(SIGNATURE.map((name) => [name, headers[name]])),
      sentAt: deviceNow(),
    })
    // Codes and passwords are not written to the device.
    const sent = [parameters, data]
    const outlivesApp = this.knowsRepeats() && account !== 0 && writeJson(masked(sent)) === writeJson(sent)
    return this.add(request, { outlivesApp, wasSent: false, hasOwnNumber })
  }

  private add(request: KeptRequest, { hasOwnNumber = false, ...how }: How) {
    const isRepeated = () => hasOwnNumber || this.knowsRepeats()
    const open = new OpenRequest(request, { send: this.send, isRepeated, ...how })
    this.all = [...this.all, open]
    return open
  }
}

interface How {
  outlivesApp: boolean
  wasSent: boolean
  hasOwnNumber?: boolean
}

interface Content {
  method: string
  path: string
  parameters?: object
  data?: object | null
}
const contentOf = ({ method, path, parameters, data }: Content) =>
  writeJson([method, path, parameters ?? {}, data ?? {}])
