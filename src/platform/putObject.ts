import { hmac } from '@noble/hashes/hmac.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import axios from 'axios'
import type { Putting } from './objectStore'

/** The secret key signs the request and stays here. `crypto.subtle` would do, but is missing over plain http. */
const sign = (secretKey: string, text: string) => bytesToHex(hmac(sha256, utf8ToBytes(secretKey), utf8ToBytes(text)))

export async function putObject({ key, content, credentials, signal, onProgress }: Putting) {
  const { endpoint, bucket, secretId, secretKey, token } = credentials
  const address = new URL(`${endpoint}/${bucket}/${key}`)
  await axios.put(address.href, content, {
    headers: {
      Authorization: `${secretId} ${sign(secretKey, `PUT ${address.pathname}`)}`,
      'Storage-Token': token,
      'Content-Type': 'application/octet-stream',
    },
    signal,
    onUploadProgress: ({ progress }) => onProgress(progress ?? 0),
  })
}
