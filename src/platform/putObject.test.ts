/*
 * Uploads through a local proxy that counts the bytes sent to a test cloud and can cut the
 * connection. The tests judge resuming, repeating and cancelling by that count, since a film sent
 * twice would arrive just as intact. The last test leaves the proxy out and calls `sendFile`
 * against a slow server of its own.
 */
import { randomBytes } from 'node:crypto'
import { createServer as createSite } from 'node:http'
import { connect, createServer, type Socket } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { speedUpTime } from '../../testing/speedUpTime'
import { startTestCloud } from '../../testing/startTestCloud'
import { find } from '../core/services'
import { AppRequest } from '../net/AppRequest'
import { uploadImageFile } from '../net/uploads'
import { sendFile } from './http'

const MB = 1 << 20
/**
 * Five parts of at most 2 MB, the last one holding 1 MB and one byte.
 */
const film = randomBytes(9 * MB + 1)

/** Someone whose connection to the cloud is cut each time so many bytes have gone over it. */
async function start(...cuts: number[]) {
  const cloud = await startTestCloud()
  const connection = { sent: 0 }
  const sockets = new Set<Socket>()
  const proxy = createServer((near) => {
    const far = connect(Number(new URL(cloud.origin).port))
    for (const socket of [near, far]) {
      sockets.add(socket)
      socket.on('error', () => {})
      socket.on('close', () => [near, far].map((end) => end.destroy()))
    }
    far.pipe(near)
    near.on('data', (piece) => {
      connection.sent += piece.length
      // The count runs on over all connections, so a cut at 10 MB means 10 MB in total, repeats
      // included. The piece that reaches the limit is counted but not passed on, and each cut
      // serves once.
      if (connection.sent < (cuts[0] ?? Number.POSITIVE_INFINITY)) return far.write(piece)
      cuts.shift()
      return near.destroy()
    })
  })
  await new Promise<void>((ready) => proxy.listen(0, ready))
  onTestFinished(() => {
    proxy.close()
    for (const socket of sockets) socket.destroy()
  })
  await cloud.signIn()
  AppRequest.init({ baseURL: `http://localhost:${(proxy.address() as { port: number }).port}` })
  return connection
}

const stored = async (address: string) => Buffer.from(await (await fetch(address)).arrayBuffer())

test('a connection that is cut costs the part that was on it, not the film', async () => {
  const connection = await start(3 * MB, 10 * MB)
  const seen: number[] = []
  const { data: address } = await uploadImageFile(film, { onProgress: (share) => seen.push(share) })
  expect((await stored(address!)).equals(film)).toBe(true)
  expect(connection.sent).toBeGreaterThan(10 * MB)
  // Each of the two cuts may cost one part of 2 MB at most; the 100,000 bytes leave room for
  // headers and small requests.
  expect(connection.sent).toBeLessThan(film.length + 2 * 2 * MB + 100_000)
  expect(seen).toEqual(seen.toSorted((one, other) => one - other))
})

test('who tries again sends the rest, and who has the same film nothing', async () => {
  const connection = await start()
  const task = find('UploadManager').enqueue({ kind: 'image', source: film })
  task.progress.subscribe((share) => share > 0.7 && task.cancel())
  expect((await task.result).status).toBe('cancelled')
  const { data: address } = await uploadImageFile(film)
  // Both tries together may exceed the film by one part, the one under way when the first was
  // cancelled.
  expect(connection.sent).toBeLessThan(film.length + 2 * MB + 100_000)
  const before = connection.sent
  expect((await uploadImageFile(film)).data).toBe(address)
  // Enough for a few requests, but far less than any part.
  expect(connection.sent - before).toBeLessThan(10_000)
  expect((await stored(address!)).equals(film)).toBe(true)
})

test('who gives a photo up in the pause after a cut sends nothing more of it', async () => {
  const connection = await start(MB)
  // At 3 MB this stays below the 4 MB from which files go in parts, so a retry would send it all
  // again from the start.
  const task = find('UploadManager').enqueue({ kind: 'image', source: film.subarray(0, 3 * MB) })
  await expect.poll(() => connection.sent).toBeGreaterThanOrEqual(MB)
  await new Promise((pause) => setTimeout(pause, 300))
  const before = connection.sent
  task.cancel()
  // The first pause lasts 1000 ms and the cancelling comes about 300 ms into it, so 1200 ms more
  // would reveal a retry.
  await new Promise((next) => setTimeout(next, 1200))
  expect(connection.sent - before).toBeLessThan(10_000)
})

test('a photo may take as long as it needs, though the phone says nothing of its way', async () => {
  const site = createSite((request, answer) => {
    // Unless the body is read, `end` never comes and the server would not answer.
    request.resume()
    request.on('end', () => setTimeout(() => answer.end(), 30_000))
  })
  await new Promise<void>((ready) => site.listen(0, ready))
  onTestFinished(() => void site.close())
  speedUpTime()
  const { port } = site.address() as { port: number }
  const content = new Blob([film.subarray(0, 200_000)])
  const how = { method: 'PUT', headers: {}, content, signal: new AbortController().signal } as const
  expect((await sendFile(`http://localhost:${port}/photo`, how)).status).toBe(200)
})
