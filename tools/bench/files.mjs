// How fast a file gets its digest, and whether the page stays free while it does and uploads.
import { createHash } from 'node:crypto'
import { closeSync, openSync, readSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { openApp } from './pages.mjs'
import { median, slowDown, times } from './phone.mjs'

const BYTES = 20 << 20

/** Digests a file with what Node brings along, read piece by piece into the same memory. */
function ownDigest() {
  const path = join(tmpdir(), `lumiq-${process.pid}`)
  writeFileSync(path, Buffer.alloc(BYTES, 'Lumiq'))
  const room = Buffer.alloc(1 << 18)
  const digest = () => {
    const from = performance.now()
    const file = openSync(path)
    const md5 = createHash('md5')
    for (let length = readSync(file, room); length > 0; length = readSync(file, room))
      md5.update(room.subarray(0, length))
    md5.digest('hex')
    closeSync(file)
    return performance.now() - from
  }
  return { digest, end: () => rmSync(path) }
}

async function openSignedIn(browser, benchOrigin) {
  const opened = await openApp(browser, benchOrigin)
  await opened.page.evaluate(async (size) => {
    const { find, requestLogin } = globalThis.inside
    const login = await requestLogin('phone', { identifier: '13800000001', verifyCode: '123456' })
    find('UserStore').setToken(login.data)
    const content = new Uint8Array(size).map((_, at) => at * 7 + (at >> 9))
    await find('Files').write('/documents/film.mp4', content)
  }, BYTES)
  return opened
}

export async function measureFiles({ browser, benchOrigin }) {
  const { context, page } = await openSignedIn(browser, benchOrigin)
  const own = ownDigest()
  const rounds = await times(9, async () => {
    const ours = await page.evaluate(async () => {
      const { find, fileMd5 } = globalThis.inside
      const { content } = await find('Files').read('/documents/film.mp4')
      const from = performance.now()
      await fileMd5(content)
      return performance.now() - from
    })
    return { ours, own: own.digest() }
  })
  own.end()

  await slowDown(page, 4)
  const longest = await page.evaluate(async () => {
    const { uploadImageFile } = globalThis.inside
    const tasks = [0]
    const observer = new PerformanceObserver((list) => tasks.push(...list.getEntries().map((entry) => entry.duration)))
    observer.observe({ type: 'longtask' })
    const answer = await uploadImageFile('/documents/film.mp4')
    await new Promise((soon) => setTimeout(soon, 200))
    if (!answer.isSuccess) throw new Error(answer.message)
    return Math.max(...tasks)
  })
  await context.close()
  const [ours, machine] = [median(rounds.map((one) => one.ours)), median(rounds.map((one) => one.own))]
  return [
    { what: 'MD5 of a 20 MB file', ours, unit: 'ms', beside: ["the machine's own", machine], limit: machine * 2 },
    {
      what: 'longest task above 50 ms while it is digested and uploaded, 4 × slower',
      ours: longest,
      unit: 'ms',
      limit: 50,
    },
  ]
}
