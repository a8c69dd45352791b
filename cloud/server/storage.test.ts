/*
 * Drives the file store of a test cloud with real requests and checks the answers as well as what
 * lies on the disk afterwards. Each test calls start, which signs somebody in; those that write by
 * hand also use its credentials, sign and put, while others upload through the app's own
 * uploadImageFile. Names matter throughout: an image lies under the MD5 digest of its content, so
 * a test picks a right or a wrong name by the text it hashes. The later tests read uploaded
 * pictures back in other sizes and send tiny files that claim to be huge.
 */
import { createHash, createHmac } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { request } from 'node:http'
import { join } from 'node:path'
import sharp from 'sharp'
import { expect, test } from 'vitest'
import { find } from '../../src/core/services'
import { uploadImageFile } from '../../src/net/uploads'
import { startTestCloud } from '../../testing/startTestCloud'

async function start() {
  const cloud = await startTestCloud()
  await cloud.signIn()
  const credentials = (await find('UploadManager').credentials.get()).data!
  // Builds what signerOf expects: the secretId, a space, and an HMAC over method and path. The
  // query belongs to the path here, because the server adds the search part before it compares.
  const sign = (path: string, method = 'PUT') =>
    `${credentials.secretId} ${createHmac('sha256', credentials.secretKey).update(`${method} ${path}`).digest('hex')}`
  // The body is "x" in each call, so only names with the digest of "x" fit it. The caller's
  // headers are spread last and can therefore replace the token.
  const put = (path: string, headers: Record<string, string>, method = 'PUT') =>
    fetch(cloud.origin + path, {
      method,
      body: 'x',
      headers: { 'Storage-Token': credentials.token, ...headers },
    })
  return { ...cloud, credentials, sign, put }
}

const md5 = (text: string) => createHash('md5').update(text).digest('hex')
const KEY = `/files/media/app/image/${md5('x')}`

test('the store takes nothing without a signature for just that place', async () => {
  const { sign, put, credentials, folder } = await start()
  const refused = [
    await put(KEY, {}),
    await put(KEY, { Authorization: 'x' }),
    await put(`${KEY}y`, { Authorization: sign(KEY) }),
    await put(KEY, { Authorization: sign(KEY), 'Storage-Token': String(Number(credentials.token) + 1) }),
    await put('/files/media/other/x', { Authorization: sign('/files/media/other/x') }),
  ]
  // The first four fail at the signature: none, a malformed one, one for another path, and one
  // whose token was raised by 1. The token goes into the secretKey, so nobody can prolong it
  // without making the signature wrong. The fifth is signed correctly but lies outside
  // files/media/app.
  expect(refused.map((answer) => answer.status)).toEqual([403, 403, 403, 403, 404])
  // Not even an empty folder may remain from a refused upload.
  expect(readdirSync(folder)).toEqual(['world'])
  expect((await put(KEY, { Authorization: sign(KEY) })).status).toBe(200)
})

test.each([
  '/files/media/app/..%2f..%2f..%2fsecret',
  '/files/media/app/%2e%2e/%2e%2e/%2e%2e/secret',
  '/files/../secret',
  '/files/media/app/..\\..\\..\\secret',
  '/files/media/../../secret',
  '/files/media/app',
])('no path leads out of the store: %s', async (path) => {
  const { origin, folder, sign, credentials } = await start()
  // The folders have to exist, so that ".." has something to climb out of: three steps up from
  // files/media/app lead to the folder with the secret.
  mkdirSync(join(folder, 'files/media/app'), { recursive: true })
  writeFileSync(join(folder, 'secret'), 'mine')
  const headers = { Authorization: sign(path), 'Storage-Token': credentials.token }
  const ask = (method: string, body?: string) =>
    new Promise<number | undefined>((done) => {
      // Other clients would tidy the path up.
      request(origin, { method, path, headers }, (answer) => done(answer.resume().statusCode)).end(body)
    })
  // Which error it is may differ from path to path; any status from 400 up counts as refused.
  expect(await ask('GET')).toBeGreaterThanOrEqual(400)
  expect(await ask('PUT', 'yours')).toBeGreaterThanOrEqual(400)
  expect(readFileSync(join(folder, 'secret'), 'utf8')).toBe('mine')
})

test('a player gets the part it asks for', async () => {
  await start()
  const { data: address } = await uploadImageFile(new Blob(['0123456789']))
  // Both ends of a range are included: 2-4 are three bytes, "234".
  const answer = await fetch(address!, { headers: { Range: 'bytes=2-4' } })
  expect([answer.status, await answer.text(), answer.headers.get('Content-Range')]).toEqual([
    206,
    '234',
    'bytes 2-4/10',
  ])
  // Ten bytes end at 9, so a range from 10 on starts behind the end.
  expect((await fetch(address!, { headers: { Range: 'bytes=10-' } })).status).toBe(416)
})

test('what arrives only in part leaves nothing behind', async () => {
  const { origin, folder, sign, credentials } = await start()
  // Announces 100 bytes, but only the 4 of "half" follow, so the server keeps waiting for the
  // rest.
  const headers = { Authorization: sign(KEY), 'Storage-Token': credentials.token, 'Content-Length': '100' }
  const sending = request(origin + KEY, { method: 'PUT', headers })
  // Breaking off raises an error event on the request, and Node would throw it if nobody listened.
  sending.on('error', () => {})
  sending.write('half')
  const images = join(folder, 'files/media/app/image')
  const kept = () => (existsSync(images) ? readdirSync(images) : [])
  // Wait until the unfinished file is there. Otherwise the last check could pass before anything
  // had been written.
  await expect.poll(() => kept().length).toBe(1)
  sending.destroy()
  await expect.poll(kept).toEqual([])
})

test('parts make the file that was announced, or none', async () => {
  const { sign, put, origin } = await start()
  // The text decides only which digest is announced; put still sends "x". So "other" announces a
  // file that its parts can't make.
  const send = async (text: string, query: string, method: string) => {
    const path = `/files/media/app/image/${md5(text)}?parts=${md5(text)}&${query}`
    const answer = await put(path, { Authorization: sign(path, method) }, method)
    return answer.ok ? answer.text() : answer.status
  }
  expect(await send('other', 'part=1', 'PUT')).toBe('')
  expect(await send('other', 'of=2', 'POST')).toBe('{"missing":[2]}')
  // Part 1 has arrived, but "x" doesn't have the digest of "other", so the part is asked for again
  // and no file is made.
  expect(await send('other', 'of=1', 'POST')).toBe('{"missing":[1]}')
  expect((await fetch(origin + KEY)).status).toBe(404)
  await send('x', 'part=1', 'PUT')
  expect(await send('x', 'of=1', 'POST')).toBe('{"missing":[]}')
  expect(await (await fetch(origin + KEY)).text()).toBe('x')
  for (const part of ['0', '1.5', '../1']) expect(await send('x', `part=${part}`, 'PUT')).toBe(403)
})

test('what lies under an address stays what it was, whoever writes there', async () => {
  const { signIn, put, sign, origin, folder, credentials } = await start()
  // A secretId starts with the person's number and a dash; parseInt stops at the dash.
  const own = Number.parseInt(credentials.secretId, 10)
  const write = async (name: string, query = '') => {
    const path = `/files/media/app/${name}${query}`
    return (await put(path, { Authorization: sign(path) })).status // its content is "x"
  }
  const [right, wrong] = [md5('x'), md5('a face')]
  expect(await write(`image/${right}.jpg`)).toBe(200)
  expect(await write(`image/${wrong}.jpg`)).toBe(400)
  // The digest behind "parts" must be the one in the name, or parts of one file could end up under
  // the name of another.
  expect(await write(`image/${wrong}.jpg`, `?parts=${right}&part=1`)).toBe(403)
  expect(await write('image/face.jpg')).toBe(403)
  expect([await write(`logs/${own}/20270101-1.sealed`), await write(`logs/${own + 1}/20270101-1.sealed`)]).toEqual([
    200, 403,
  ])
  // Another file with the same digest, as somebody could make it.
  const path = join(folder, `files/media/app/image/${right}.jpg`)
  // A file put in place of the old one would have another inode number, even with the same
  // content.
  const { ino } = statSync(path)
  await signIn()
  expect([await write(`image/${right}.jpg`), statSync(path).ino]).toEqual([200, ino])
  expect(await (await fetch(`${origin}/files/media/app/image/${right}.jpg`)).text()).toBe('x')
})

test('a page among the uploads is not shown as one', async () => {
  await start()
  const { data: address } = await uploadImageFile(new Blob(['<script>alert(1)</script>']))
  const answer = await fetch(address!)
  await answer.text()
  const { headers } = answer
  // The two work together: the type says that it is no page, and nosniff keeps the browser from
  // finding out otherwise by looking at the content.
  expect([headers.get('Content-Type'), headers.get('X-Content-Type-Options')]).toEqual([
    'application/octet-stream',
    'nosniff',
  ])
})

test('a photo comes as small as it is asked for, upright, and never whole in place of that', async () => {
  await start()
  // Stored 1000 wide and 500 high; orientation 6 turns it by a quarter, so people see it 500 wide
  // and 1000 high.
  const lying = sharp({ create: { width: 1000, height: 500, channels: 3, background: '#f70' } })
  const photo = await lying.withMetadata({ orientation: 6 }).jpeg().toBuffer()
  const broken = photo.subarray(0, 30)
  const send = async (content: Buffer, size: string) => {
    const { data } = await uploadImageFile(new Uint8Array(content))
    return fetch(`${data}?imageMogr2/thumbnail/${size}`)
  }
  const ask = async (content: Buffer, size: string) => Buffer.from(await (await send(content, size)).arrayBuffer())
  // The size asked for is covered, not fitted into: 500x1000 shrinks to a tenth for the width of
  // 100 and stays 200 high.
  expect(await sharp(await ask(photo, '100x100')).metadata()).toMatchObject({ format: 'webp', width: 100, height: 200 })
  // Nothing is enlarged, so 9000 gives the full 500x1000. A size without numbers, as in the next
  // check, gives the untouched file.
  expect(await sharp(await ask(photo, '9000x')).metadata()).toMatchObject({ width: 500, height: 1000 })
  expect(await ask(photo, 'x')).toEqual(photo)
  expect((await send(broken, '100x100')).status).toBe(415)

  const frames = await Promise.all(
    ['#f70', '#07f'].map((background) =>
      sharp({ create: { width: 200, height: 100, channels: 3, background } })
        .png()
        .toBuffer(),
    ),
  )
  const film = await sharp(frames, { join: { animated: true } })
    .gif()
    .toBuffer()
  // Each frame of 200x100 is halved to cover 50x50, and both frames stay. Their height is in
  // pageHeight.
  expect(await sharp(await ask(film, '50x50'), { animated: true }).metadata()).toMatchObject({
    width: 100,
    pageHeight: 50,
    pages: 2,
  })
})

/** Small pictures whose header says that they are 20,000 px wide and high. */
const giants: Record<string, () => Promise<Buffer>> = {
  async jpeg() {
    const picture = await sharp({ create: { width: 8, height: 8, channels: 3, background: '#f70' } })
      .jpeg()
      .toBuffer()
    // FF C0 opens the frame header of a JPEG; height and width follow 5 and 7 bytes after it.
    // Reading as latin1 keeps one character to one byte.
    const frame = picture.indexOf('\xff\xc0', 'latin1')
    for (const side of [5, 7]) picture.writeUInt16BE(20_000, frame + side)
    return picture
  },
  async gif() {
    const picture = await sharp({ create: { width: 8, height: 8, channels: 3, background: '#f70' } })
      .gif()
      .toBuffer()
    for (const side of [6, 8]) picture.writeUInt16LE(20_000, side) // its frame stays small
    return picture
  },
  async bmp() {
    // Just the header fields that a reader needs to learn the size; all other bytes stay 0.
    const picture = Buffer.alloc(64)
    picture.write('BM')
    picture.writeUInt32LE(40, 14)
    for (const side of [18, 22]) picture.writeInt32LE(20_000, side)
    return picture
  },
}

test.each(Object.keys(giants))(
  'a small %s that unfolds into a giant is refused, and nothing of it stays',
  async (kind) => {
    const { folder } = await start()
    expect(await uploadImageFile(new Uint8Array(await giants[kind]!()))).toMatchObject({
      data: null,
      message: '有图片无法使用，请换一张',
    })
    // The folder itself must be there, since readdirSync would throw without it.
    expect(readdirSync(join(folder, 'files/media/app/image'))).toEqual([])
  },
)
