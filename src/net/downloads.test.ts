/*
 * Checks how files come from and go to the network, against a test cloud that also plays the
 * foreign host. Each test starts its own cloud and signs in first, so that there is a login that
 * could leak or end.
 */
import { expect, test, vi } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { find } from '../core/services'
import { downloadImageToFile } from './downloadImageToFile'
import { onLoginExpired } from './loginStatus'
import { uploadImageFile } from './uploads'
import { verifyMd5 } from './verifyMd5'

test('a picture from the web becomes a file, and its host learns nothing of the person', async () => {
  const { site, origin, signIn } = await startTestCloud()
  const heard: string[] = []
  site.get('/elsewhere/:name', (c) => {
    heard.push(...c.req.raw.headers.keys())
    return c.text('picture')
  })
  await signIn()
  // The query ends in ".jpg" to show that the extension is taken from the path alone.
  const answer = await downloadImageToFile(`${origin}/elsewhere/photo.PNG?size=5.jpg`)
  expect(answer.data).toMatch(/^\/tmp\/img_\d{13}\.PNG$/)
  expect(await (await find('Files').read(answer.data!))?.content.text()).toBe('picture')
  expect((await downloadImageToFile(`${origin}/elsewhere/photo`)).data).toMatch(/\.jpg$/)
  // `Headers` gives its names in lower case, so "Access-Token" would turn up here as
  // "access-token".
  expect(heard).not.toContain('access-token')
  expect(heard).not.toContain('sign')
})

test.each([
  [204, { status: 'error', message: '下载失败：HTTP 204' }],
  [404, { status: 'error', code: 404 }],
  [401, { status: 'error', code: 401 }],
])('a picture whose host answers %i is a failure, and ends no login', async (status, result) => {
  const { site, origin, signIn } = await startTestCloud()
  // The body must be null: `Response` throws if a 204 is given one.
  site.get('/elsewhere', () => new Response(null, { status }))
  await signIn()
  const ended = vi.fn()
  onLoginExpired(ended)
  expect(await downloadImageToFile(`${origin}/elsewhere`)).toMatchObject(result)
  expect(ended).not.toHaveBeenCalled()
})

test('a file counts as whole only with its digest, and goes otherwise', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const files = find('Files')
  const content = new Blob([new Uint8Array(3_000_000).map((_, at) => at % 251)])
  await files.write('/documents/rose.svga', content)
  // The address of an uploaded file ends in its digest, so the expected value comes from the cloud
  // and not from the code under test.
  const digest = /(\w{32})$/.exec((await uploadImageFile(content)).data!)![1]!
  expect(await verifyMd5('/documents/rose.svga', digest.toUpperCase())).toBe(true)
  // No hex digit is an "x", so this digest can't match.
  expect(await verifyMd5('/documents/rose.svga', digest.replace(/^./, 'x'))).toBe(false)
  expect(await files.read('/documents/rose.svga')).toBeNull()
  // Even the right digest fails now, since the failed check before has removed the file.
  expect(await verifyMd5('/documents/rose.svga', digest)).toBe(false)
})
