import { onAbort } from './onAbort'
import { watchSilence } from './watchSilence'

export interface HttpAnswer<Data = unknown> {
  status: number
  /** The server's text for the status; always empty over HTTP/2. */
  statusText: string
  data: Data
}

/** `refused`: the server answered with an error. `lost`: it did not answer at all. */
type FailureKind = 'timeout' | 'cancelled' | 'lost' | 'refused'

/** Thrown when a request fails. */
export class RequestFailure extends Error {
  constructor(
    readonly kind: FailureKind,
    readonly answer: HttpAnswer | null = null,
    message: string = kind,
  ) {
    super(message)
  }
}

interface Asking<Data> extends RequestInit {
  /** In milliseconds, until the last byte of the answer, or until the next sign that `read` notes. */
  timeout: number
  signal?: AbortSignal
  read: (answer: Response, noteSign: () => void) => Promise<Data>
}

/** Sends one request and reads its answer. All failures are thrown as a `RequestFailure`. */
export async function askHttp<Data>(address: string, { timeout, signal, read, ...how }: Asking<Data>) {
  const attempt = new AbortController()
  let kind: FailureKind = 'lost'
  const end = (reason: FailureKind) => {
    kind = reason
    attempt.abort()
  }
  const cancel = () => end('cancelled')
  const silence = watchSilence(timeout, () => end('timeout'))
  const unlink = onAbort(signal, cancel)
  try {
    // Browsers open few connections to a host, and others for requests with credentials: there, code and pictures may
    // hang on dead ones, and hold up whatever comes after them.
    const response = await fetch(address, { credentials: 'omit', ...how, signal: attempt.signal })
    const { ok, status, statusText } = response
    const answer: HttpAnswer<Data> = { status, statusText, data: await read(response, silence.noteSign) }
    if (ok) return answer
    throw new RequestFailure('refused', answer, `HTTP ${status}`)
  } catch (error) {
    throw error instanceof RequestFailure ? error : new RequestFailure(kind, null, String(error))
  } finally {
    silence.end()
    unlink()
  }
}

/** A server that gives no sign of life for so long is silent. After a cut whoever waits has asked anew long before. */
const SILENCE_MS = 20_000
/** Who has no answer by then may have asked over a connection that a cut has left dead, and asks over another one. */
const AGAIN_MS = 1000
/** Browsers open so many connections to a host. */
const CONNECTIONS = 6
/** Long enough for a question to leave over a connection that is open. */
const LEAVE_MS = 100

/**
 * Settles once a server has given any answer. Call it before a file is sent there: browsers send that over the connection
 * that has just brought the answer, and not over one that died without a word.
 */
export function untilThere(address: string, signal: AbortSignal): Promise<void> {
  const asking = new AbortController()
  const cancel = () => asking.abort()
  const unlink = onAbort(signal, cancel)
  let timer: ReturnType<typeof setInterval> | undefined
  const answer = new Promise<void>((take, fail) => {
    const ask = () => void askForSign(address, asking.signal).then(take, fail)
    let closing: Promise<unknown> | undefined
    const askAgain = () => {
      closing ??= closeIdleConnections(address, asking.signal)
      void closing.then(ask)
    }
    timer = setInterval(askAgain, AGAIN_MS)
    ask()
  })
  return answer.finally(() => {
    clearInterval(timer)
    unlink()
    cancel()
  })
}

/** After a cut all of them may be dead. A browser closes one when a question that has left over it is given up. */
const closeIdleConnections = (address: string, signal: AbortSignal) =>
  Promise.allSettled(Array.from({ length: CONNECTIONS }, () => askForSign(address, signal, LEAVE_MS)))

async function askForSign(address: string, signal: AbortSignal, timeout = SILENCE_MS) {
  const how = { method: 'HEAD', mode: 'no-cors', cache: 'no-store', credentials: 'same-origin' } as const
  try {
    await askHttp(address, { ...how, signal, timeout, read: async () => null })
  } catch (failure) {
    const isAnswer = failure instanceof RequestFailure && failure.kind === 'refused'
    if (!isAnswer) throw failure
  }
}

interface Sending {
  method: 'PUT' | 'POST'
  headers: Readonly<Record<string, string>>
  content?: Blob
  signal: AbortSignal
  /** Called with the number of bytes sent so far. */
  onSent?: (bytes: number) => void
}

/** Phones take over a whole photo at once, and tell nothing while it leaves them: on the slowest connections so much a second. */
const SLOWEST_BYTES_PER_MS = 5

/**
 * Sends a file. It may take as long as it likes, but not be silent for long. `fetch` has no progress of uploads, so this
 * is an `XMLHttpRequest`.
 */
export function sendFile(address: string, { method, headers, content, signal, onSent }: Sending) {
  const request = new XMLHttpRequest()
  request.open(method, address)
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)

  // The browser itself aborts it when the page stops loading.
  let ending: FailureKind = 'lost'
  const abort = (kind: FailureKind) => {
    ending = kind
    request.abort()
  }
  const cancel = () => abort('cancelled')
  const patience = SILENCE_MS + (content?.size ?? 0) / SLOWEST_BYTES_PER_MS
  const silence = watchSilence(patience, () => abort('timeout'))
  const answer = new Promise<HttpAnswer<string>>((take, fail) => {
    const end = (kind: FailureKind, answer?: HttpAnswer) => fail(new RequestFailure(kind, answer))
    request.upload.onprogress = ({ loaded }) => {
      silence.noteSign()
      onSent?.(loaded)
    }
    request.onerror = () => end('lost')
    request.onabort = () => end(ending)
    request.onload = () => {
      const { status, statusText, responseText: data } = request
      const answer = { status, statusText, data }
      if (status >= 200 && status < 300) take(answer)
      else end('refused', answer)
    }
  })
  request.send(content)
  const unlink = onAbort(signal, cancel) // only what was sent can be aborted
  return answer.finally(() => {
    silence.end()
    unlink()
  })
}

/** Loads a file, by the same rule. */
export const loadFile = async (address: string, how: RequestInit & { signal?: AbortSignal }) =>
  (await askHttp(address, { ...how, timeout: SILENCE_MS, read: readPieces })).data

async function readPieces({ headers, body }: Response, noteSign: () => void): Promise<Blob> {
  const pieces: Uint8Array<ArrayBuffer>[] = []
  const reader = body!.getReader()
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    noteSign()
    pieces.push(piece.value)
  }
  return new Blob(pieces, { type: headers.get('Content-Type') ?? '' })
}
