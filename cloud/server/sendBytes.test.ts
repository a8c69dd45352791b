/*
 * Asks a small site for ranges of eight bytes, and compares status, `Content-Range` and content.
 */
import { Hono } from 'hono'
import { expect, test } from 'vitest'
import { sendBytes } from './sendBytes'

const site = new Hono()
// Each byte equals its position, so the joined content shows which were sent: `bytes=-3` starts at
// 8 - 3 = 5 and gives "567".
site.get('/', (c) => sendBytes(c, Uint8Array.of(0, 1, 2, 3, 4, 5, 6, 7), 'audio/wav'))

test.each([
  [undefined, 200, '01234567', null],
  ['bytes=0-', 206, '01234567', 'bytes 0-7/8'],
  ['bytes=2-4', 206, '234', 'bytes 2-4/8'],
  ['bytes=6-99', 206, '67', 'bytes 6-7/8'],
  ['bytes=-3', 206, '567', 'bytes 5-7/8'],
  ['bytes=8-', 416, '', 'bytes */8'],
])('a player that asks for %s gets it', async (range, status, content, place) => {
  const answer = await site.request('/', { headers: range ? { Range: range } : {} })
  expect([answer.status, answer.headers.get('Content-Range')]).toEqual([status, place])
  expect(new Uint8Array(await answer.arrayBuffer()).join('')).toBe(content)
})
