// How fast a file gets its digest, and whether the page stays free while it does and uploads.
import { createHash } from 'node:crypto'
import { closeSync, openSync, readSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { inTurns, median, openSignedIn, slowDown, times } from './kit/phone.mjs'

/**
 * 20 × 1,048,576 = 20,971,520 bytes, the length that files.ts gives its film, so both digests work
 * through equally much.
 */
const BYTES = 20 << 20

/** Digests a file with what Node brings along, read piece by piece into the same memory. */
function ownDigest() {
  // The process id keeps runs that go on at the same time from sharing a file.
  const path = join(tmpdir(), `lumiq-${process.pid}`)
  writeFileSync(path, Buffer.alloc(BYTES, 'Lumiq'))
  // 262,144 bytes: 80 reads take in the whole file, and the next one gives 0, which ends the loop.
  const buffer = Buffer.alloc(1 << 18)
  const digest = () => {
    const from = performance.now()
    const file = openSync(path)
    const md5 = createHash('md5')
    for (let length = readSync(file, buffer); length > 0; length = readSync(file, buffer))
      md5.update(buffer.subarray(0, length))
    md5.digest('hex')
    closeSync(file)
    return performance.now() - from
  }
  return { digest, end: () => rmSync(path) }
}

export default async function measureFiles(world) {
  const { context, page } = await openSignedIn(world, 'files')
  await page.evaluate(() => globalThis.inside.makeFilm())
  const own = ownDigest()
  const [ours, machine] = await inTurns(9, () => page.evaluate(() => globalThis.inside.timeDigest()), own.digest)
  // Only after the last turn, since each digest opens the file anew.
  own.end()

  // Not before the digests are timed: the page would be slowed down, but Node's own digest would
  // not.
  await slowDown(page)
  const pauses = await times(5, async () => {
    await page.evaluate(() => globalThis.inside.makeFilm())
    const { longest: upload, took } = await page.evaluate(() => globalThis.inside.pauseOfUpload())
    // Watched for as long as the upload took, so a stray pause has the same time to turn up in
    // both.
    const { longest: rest } = await page.evaluate((ms) => globalThis.inside.pauseAtRest(ms), took)
    return { upload, rest }
  })
  await context.close()
  const atRest = median(pauses.map(({ rest }) => rest))
  return [
    { what: 'MD5 of a 20 MB file', ours, unit: 'ms', beside: ["the machine's own", machine], limit: machine * 2 },
    {
      what: 'longest pause while it is digested and uploaded, 4 × slower',
      ours: median(pauses.map(({ upload }) => upload)),
      unit: 'ms',
      beside: ['at rest', atRest],
      limit: atRest + 50,
    },
  ]
}
