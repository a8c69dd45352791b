import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex } from '@noble/hashes/utils.js'

const PIECE_BYTES = 1 << 18
const PAUSE_AFTER_MS = 10

/**
 * The MD5 of a file. It is read piece by piece into the same memory, which is twice as fast as new memory for each,
 * and lets the page draw in between.
 */
export async function fileMd5(file: Blob, signal?: AbortSignal): Promise<string> {
  const digest = md5.create()
  const reader = readerOf(file.stream())
  let buffer = new Uint8Array(PIECE_BYTES)
  let since = performance.now()
  while (true) {
    const { done, value } = await reader.read(buffer)
    if (done) return bytesToHex(digest.digest())
    digest.update(value)
    buffer = new Uint8Array(value.buffer)
    if (performance.now() - since < PAUSE_AFTER_MS) continue
    await letPageDraw()
    signal?.throwIfAborted()
    since = performance.now()
  }
}

function readerOf(stream: ReadableStream<Uint8Array>): ReadableStreamBYOBReader {
  try {
    return stream.getReader({ mode: 'byob' })
  } catch {
    return stream.getReader() as unknown as ReadableStreamBYOBReader // ignores our buffer and uses its own
  }
}

/** Lets waiting taps and frames go first. A timer would wait a whole second in a hidden tab. */
function letPageDraw(): Promise<void> {
  const { port1, port2 } = new MessageChannel()
  return new Promise((go) => {
    port1.onmessage = () => {
      port1.close()
      go()
    }
    port2.postMessage(null)
  })
}
