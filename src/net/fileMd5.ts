import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex } from '@noble/hashes/utils.js'

const PIECE_BYTES = 1 << 18
const BREATHE_AFTER_MS = 10

/**
 * The MD5 of a file. It is read piece by piece into the same memory, which is twice as fast as new memory for each,
 * and lets the page draw in between.
 */
export async function fileMd5(file: Blob, signal?: AbortSignal): Promise<string> {
  const digest = md5.create()
  const reader = readerOf(file.stream())
  let room = new Uint8Array(PIECE_BYTES)
  let since = performance.now()
  while (true) {
    const { done, value } = await reader.read(room)
    if (done) return bytesToHex(digest.digest())
    digest.update(value)
    room = new Uint8Array(value.buffer)
    if (performance.now() - since < BREATHE_AFTER_MS) continue
    await breathe()
    signal?.throwIfAborted()
    since = performance.now()
  }
}

function readerOf(stream: ReadableStream<Uint8Array>): ReadableStreamBYOBReader {
  try {
    return stream.getReader({ mode: 'byob' })
  } catch {
    return stream.getReader() as unknown as ReadableStreamBYOBReader // brings its own memory, and overlooks ours
  }
}

/** Lets waiting taps and frames go first. A timer would wait a whole second in a hidden tab. */
function breathe(): Promise<void> {
  const { port1, port2 } = new MessageChannel()
  return new Promise((go) => {
    port1.onmessage = () => {
      port1.close()
      go()
    }
    port2.postMessage(null)
  })
}
