import { createDecipheriv } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { gunzipSync } from 'node:zlib'
import settings from '../settings.json'
import { pathOfFile } from './files'
import { answer, type Subject, signedIn } from './http'
import type { World } from './World'

declare module './World' {
  interface World {
    /** Where the log files lie that people's apps sent when they were asked, newest last. */
    logAddresses: Record<number, string[]>
  }
}

export const logs: Subject = {
  seed(world) {
    world.logAddresses = {}
  },
  serve(api, world) {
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
    texts.push(unseal(sealed.subarray(at + 4, end)))
    at = end
  }
  return texts.join('')
}

function unseal(block: Buffer): string {
  const [iv, packed, proof] = [block.subarray(0, 12), block.subarray(12, -16), block.subarray(-16)]
  const cipher = createDecipheriv('aes-128-gcm', settings.logSecret, iv).setAuthTag(proof)
  return gunzipSync(Buffer.concat([cipher.update(packed), cipher.final()])).toString()
}
