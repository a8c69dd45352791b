import { createDecipheriv, createPrivateKey, createPublicKey, diffieHellman, hkdfSync } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { gunzipSync } from 'node:zlib'
import { x25519 } from '@noble/curves/ed25519.js'
import { NoData } from '../src/models/chatKinds'
import { list, text } from '../src/models/Model'
import { sayToAll } from './messages/say'
import { personBy } from './people/peopleCommands'
import { isHere } from './server/addresses'
import { pathOfFile } from './server/files'
import { answer, type CloudModule, refuse } from './server/http'
import type { Table } from './store/Table'
import type { World } from './World'

// Logs that people's apps send when they are asked to, sealed for the cloud alone.

const KEPT_ADDRESSES = 100

/** An X25519 key: `x` is its public half, `d` the private one. */
const CURVE = { kty: 'OKP', crv: 'X25519' }
interface LogKey {
  x: string
  d: string
}

declare module './World' {
  interface World {
    /** Where the log files lie that people's apps sent when they were asked, newest last. */
    logAddresses: Table<readonly string[]>
  }
  interface Facts {
    /** Opens the logs of everybody. Its private half never leaves the cloud. */
    logKey: LogKey
  }
}

// Not by Node's own generator: when memory is collected while such a key is exported, the whole process stands still.
export function createLogKey(): LogKey {
  const { publicKey, secretKey } = x25519.keygen()
  const write = (half: Uint8Array) => Buffer.from(half).toString('base64url')
  return { x: write(publicKey), d: write(secretKey) }
}

export const logs: CloudModule = {
  tables: ['logAddresses'],

  seed: ({ facts }) => facts.put('logKey', createLogKey()),

  serve(api, world) {
    api.open.get('/v1/common/log_key', {}, () =>
      answer(Buffer.from(world.facts.get('logKey').x, 'base64url').toString('hex')),
    )

    api.post('/v1/common/upload_log', { log_urls: list(text) }, ({ id }, { logUrls }) => {
      if (!logUrls.every(isHere)) return refuse('请求格式错误')
      world.logAddresses.put(id, [...(world.logAddresses.get(id) ?? []), ...logUrls].slice(-KEPT_ADDRESSES))
      return answer()
    })
  },

  commands: {
    'fetch-log': {
      usage: "fetch-log NUMBER          asks the person's app for its log",
      run({ world }, [number]) {
        const asked = sayToAll(world, 'take_persistent_log', new NoData(), personBy(world, number).id)
        return asked > 0 ? `asked; soon: npm run cloud -- read-log ${number}` : 'the person is not here now'
      },
    },
    'read-log': {
      usage: 'read-log NUMBER           prints the last log that came',
      run: ({ world, folder }, [number]) => readLog(world, folder, personBy(world, number).id),
    },
  },
}

/** The last log file that came from someone, in plain text. */
export function readLog(world: World, folder: string, userId: number): string {
  const path = pathOfFile(folder, world.logAddresses.get(userId)?.at(-1) ?? '')
  if (!path) return 'no log has come yet'
  const sealed = readFileSync(path)
  const texts: string[] = []
  for (let at = 0; at < sealed.length; ) {
    const end = at + 4 + sealed.readUInt32BE(at)
    texts.push(unseal(sealed.subarray(at + 4, end), world.facts.get('logKey')))
    at = end
  }
  return texts.join('')
}

/** The counterpart of `createSeal` in the app. */
function unseal(block: Buffer, { x, d }: LogKey): string {
  const [sender, nonce, packed, authTag] = [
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
    const cipher = createDecipheriv('chacha20-poly1305', key, nonce, { authTagLength: 16 }).setAuthTag(authTag)
    return gunzipSync(Buffer.concat([cipher.update(packed), cipher.final()])).toString()
  } catch {
    return '(these lines were sealed for another key)\n'
  }
}
