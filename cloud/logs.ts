import {
  createDecipheriv,
  createPrivateKey,
  createPublicKey,
  diffieHellman,
  generateKeyPairSync,
  hkdfSync,
} from 'node:crypto'
import { readFileSync } from 'node:fs'
import { gunzipSync } from 'node:zlib'
import { pathOfFile } from './files'
import { answer, type Subject, signedIn } from './http'
import type { World } from './World'

/** An X25519 key: `x` is its public half, `d` the private one. */
const CURVE = { kty: 'OKP', crv: 'X25519' }
interface LogKey {
  x: string
  d: string
}

declare module './World' {
  interface World {
    /** Where the log files lie that people's apps sent when they were asked, newest last. */
    logAddresses: Record<number, string[]>
    /** Opens the logs of everybody. Its private half never leaves the cloud. */
    logKey: LogKey
  }
}

function drawKey(): LogKey {
  const { x, d } = generateKeyPairSync('x25519').privateKey.export({ format: 'jwk' })
  return { x: x!, d: d! }
}

export const logs: Subject = {
  seed(world) {
    world.logAddresses = {}
    world.logKey = drawKey()
  },
  serve(api, world) {
    api.get('/v1/common/log_key', () => answer(Buffer.from(world.logKey.x, 'base64url').toString('hex')))

    api.post('/v1/common/upload_log', signedIn(world), (c) => {
      const { log_urls: addresses } = c.get('body')
      const me = c.get('me').id
      if (Array.isArray(addresses))
        world.logAddresses[me] = [...(world.logAddresses[me] ?? []), ...addresses.map(String)]
      return answer()
    })
  },
}

/** The last log file that came from someone, in plain text. */
export function readLog(world: World, folder: string, userId: number): string {
  const path = pathOfFile(folder, world.logAddresses[userId]?.at(-1) ?? '')
  if (!path) return 'no log has come yet'
  const sealed = readFileSync(path)
  const texts: string[] = []
  for (let at = 0; at < sealed.length; ) {
    const end = at + 4 + sealed.readUInt32BE(at)
    texts.push(unseal(sealed.subarray(at + 4, end), world.logKey))
    at = end
  }
  return texts.join('')
}

/** The counterpart of `createSeal` in the app. */
function unseal(block: Buffer, { x, d }: LogKey): string {
  const [sender, once, packed, proof] = [
    block.subarray(0, 32),
    block.subarray(32, 44),
    block.subarray(44, -16),
    block.subarray(-16),
  ]
  try {
    const shared = diffieHellman({
      privateKey: createPrivateKey({ key: { ...CURVE, x, d }, format: 'jwk' }),
      publicKey: createPublicKey({ key: { ...CURVE, x: sender.toString('base64url') }, format: 'jwk' }),
    })
    const salt = Buffer.concat([sender, Buffer.from(x, 'base64url')])
    const key = Buffer.from(hkdfSync('sha256', shared, salt, 'lumiq log', 32))
    const cipher = createDecipheriv('chacha20-poly1305', key, once, { authTagLength: 16 }).setAuthTag(proof)
    return gunzipSync(Buffer.concat([cipher.update(packed), cipher.final()])).toString()
  } catch {
    return '(these lines were sealed for another key)\n'
  }
}
