/*
 * Tests BrowserFiles on an in-memory IndexedDB in two bad states: a database locked by another
 * page, and a full disk.
 */
import 'fake-indexeddb/auto'
import { expect, onTestFinished, test, vi } from 'vitest'
import { lockDatabase } from '../../testing/lockDatabase'
import { BrowserFiles } from './files'

const textOf = async (files: BrowserFiles, path: string) => (await files.read(path))?.content.text()

test('while another page keeps the files locked, new ones can be used, and they are kept once it is gone', async () => {
  const files = new BrowserFiles()
  await files.write('/cache/old', 'old')
  const unlock = await lockDatabase('files')
  await files.write('/cache/photo', 'photo')
  await files.append('/cache/log', new TextEncoder().encode('line'))
  expect(await textOf(files, '/cache/photo')).toBe('photo')
  // What was stored before the lock is out of reach for now and reads as null, without waiting for
  // the other page.
  expect(await files.read('/cache/old')).toBeNull()
  expect(await files.list('/cache')).toEqual(['/cache/photo'])
  await files.write('/cache/sent', 'sent')
  await files.delete('/cache/sent')
  expect(await files.read('/cache/sent')).toBeNull()

  unlock()
  // The writes reach the database some time after the unlock, hence the poll. The exact list also
  // shows that the deleted `/cache/sent` does not come back.
  await expect.poll(() => new BrowserFiles().list('/cache')).toEqual(['/cache/log', '/cache/old', '/cache/photo'])
  expect(await textOf(files, '/cache/old')).toBe('old')
  expect(await textOf(files, '/cache/log')).toBe('line')
})

test('on a full phone, a photo can still be read until it is sent, and others hear that theirs is not kept', async () => {
  const files = new BrowserFiles()
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  onTestFinished(() => put.mockRestore())
  await files.write('/tmp/photo', 'photo')
  expect(await textOf(files, '/tmp/photo')).toBe('photo')
  await files.delete('/tmp/photo')
  expect(await files.read('/tmp/photo')).toBeNull()
  // Unlike under `/tmp`, a failed write is passed on to the caller here, and nothing stays
  // readable.
  await expect(files.write('/documents/effect', 'effect')).rejects.toThrow('full')
  expect(await files.read('/documents/effect')).toBeNull()
})
