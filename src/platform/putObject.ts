import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { readJson } from '../models/json'
import { RequestFailure, sendFile, untilThere } from './http'
import type { ObjectUpload } from './objectStore'

/** Larger files are sent in parts: when the connection is cut, only one part has to be sent again. */
const PARTS_FROM_BYTES = 4 << 20
const PART_BYTES = 2 << 20
const WAITS_MS = [1000, 2000, 4000, 8000]

/** Uploads a file to the object store. */
export async function putObject(upload: ObjectUpload): Promise<void> {
  const { content, signal, onProgress } = upload
  const tell = (bytes: number) => onProgress(bytes / (content.size || 1))
  await withRetries(signal, () => untilThere(addressOf(upload), signal))
  if (content.size >= PARTS_FROM_BYTES) await putInParts(upload)
  else await withRetries(signal, () => ask(upload, 'PUT', '', content, tell))
}

/** The store says which parts are missing: those of an earlier try are not sent again. */
async function putInParts(upload: ObjectUpload) {
  const { content, digest, signal, onProgress } = upload
  const partAt = (number: number) => content.slice((number - 1) * PART_BYTES, number * PART_BYTES)
  const join = async (): Promise<number[]> => {
    const of = Math.ceil(content.size / PART_BYTES)
    const answer = await withRetries(signal, () => ask(upload, 'POST', `?parts=${digest}&of=${of}`))
    return (readJson(answer.data) as { missing: number[] }).missing
  }
  let missing = await join()
  for (let round = 0; missing.length > 0; round++) {
    if (round === 2) throw new Error('the store could not put the parts together')
    let sent = content.size - missing.reduce((sum, number) => sum + partAt(number).size, 0)
    for (const number of missing) {
      const part = partAt(number)
      const tell = (bytes: number) => onProgress((sent + bytes) / content.size)
      await withRetries(signal, () => ask(upload, 'PUT', `?parts=${digest}&part=${number}`, part, tell))
      sent += part.size
    }
    missing = await join()
  }
}

/** Retries with growing pauses, unless the store refuses or stays silent, or the upload was cancelled. */
async function withRetries<T>(signal: AbortSignal, work: () => Promise<T>): Promise<T> {
  for (const wait of WAITS_MS) {
    try {
      return await work()
    } catch (error) {
      if (signal.aborted || !(error instanceof RequestFailure) || error.kind === 'timeout') throw error
      if (error.answer && error.answer.status < 500) throw error
      await new Promise((go) => setTimeout(go, wait))
    }
  }
  return work()
}

/** The secret key signs the request and stays here. `crypto.subtle` would do, but is missing over plain http. */
const sign = (secretKey: string, text: string) => bytesToHex(hmac(sha256, utf8ToBytes(secretKey), utf8ToBytes(text)))

const addressOf = ({ key, credentials: { endpoint, bucket } }: ObjectUpload) => `${endpoint}/${bucket}/${key}`

function ask(
  upload: ObjectUpload,
  method: 'PUT' | 'POST',
  query: string,
  content?: Blob,
  onSent?: (bytes: number) => void,
) {
  const { secretId, secretKey, token } = upload.credentials
  const address = new URL(addressOf(upload) + query)
  return sendFile(address.href, {
    method,
    content,
    headers: {
      Authorization: `${secretId} ${sign(secretKey, `${method} ${address.pathname}${address.search}`)}`,
      'Storage-Token': token,
      'Content-Type': 'application/octet-stream',
    },
    signal: upload.signal,
    onSent,
  })
}
