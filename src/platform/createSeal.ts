import { chacha20poly1305 } from '@noble/ciphers/chacha.js'
import { x25519 } from '@noble/curves/ed25519.js'
import { hkdf } from '@noble/hashes/hkdf.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { concatBytes, hexToBytes, randomBytes, utf8ToBytes } from '@noble/hashes/utils.js'

/**
 * Gives a function that encrypts for the owner of `publicKey`: nobody else can read it, not even this device.
 * `crypto.subtle` could do it, but is missing over plain http.
 *
 * The result: this page's public key (32 bytes), a nonce (12 bytes), and the encrypted content.
 */
export function createSeal(publicKey: string): (content: Uint8Array) => Uint8Array {
  const receiver = hexToBytes(publicKey)
  const secret = x25519.utils.randomSecretKey()
  // `keygen` would first fill tables for a thousand keys: 30 ms, and a third of a megabyte.
  const mine = x25519.scalarMult(secret, x25519.GuBytes)
  const key = hkdf(
    sha256,
    x25519.getSharedSecret(secret, receiver),
    concatBytes(mine, receiver),
    utf8ToBytes('lumiq log'),
    32,
  )
  return (content) => {
    const nonce = randomBytes(12)
    return concatBytes(mine, nonce, chacha20poly1305(key, nonce).encrypt(content))
  }
}
