/*
 * Tests the upload of logs from end to end: a custom IM message asks for them, the handler uploads
 * the files, and the test cloud keeps the reported addresses per account. The hub does not wait
 * for the upload, so the tests poll the number of addresses before they look at the result.
 */
import { expect, test } from 'vitest'
import { createLogKey, readLog } from '../../cloud/logs'
import { EVERYONES_CODE } from '../../cloud/people/account'
import { startTestCloud } from '../../testing/startTestCloud'
import { requestLogin } from '../account/accountApi'
import { refreshMyConfig } from '../account/ownUser'
import { LocalStore } from '../core/LocalStore'
import { logInfo } from '../core/log'
import { find } from '../core/services'
import { ElementType, ImMessage } from '../models/im'
import { initFileLogger } from './initFileLogger'

async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  initFileLogger()
  const ask = (cmd = 'take_persistent_log') =>
    find('ImMessageHub').dispatchMessage(
      ImMessage.of({ elementType: ElementType.custom, data: JSON.stringify({ cmd, data: {} }) }),
    )
  const reported = () => cloud.world.logAddresses.get(me.id)?.length ?? 0
  return { ...cloud, me, ask, reported }
}

/**
 * The Swedish locale writes year, month and day with dashes between them; without the dashes this
 * is the `yyyyMMdd` of the upload names.
 */
const today = () => new Date().toLocaleDateString('sv').replaceAll('-', '')

test('the server asks for the log, and reads what was written a moment ago', async () => {
  const { world, folder, me, user, ask, reported } = await start()
  logInfo('你好，日志', 'room')
  // These two requests give the logger something private to leave out: the phone number and the
  // code must appear as `***`, the access token not at all.
  await requestLogin('phone', { identifier: me.phone, verifyCode: EVERYONES_CODE })
  await refreshMyConfig()
  ask('something_else')
  ask()
  await expect.poll(() => reported()).toBe(1)
  const text = readLog(world, `${folder}/files`, me.id)
  expect(text).toMatch(/^Lumiq/)
  expect(text).toMatch(/\dZ I \[room\] 你好，日志\n/)
  expect(text).toContain('identifier: ***, verify_code: ***')
  for (const secret of [user.accessToken!, me.phone, '/certify/']) expect(text).not.toContain(secret)
  expect(world.logAddresses.get(me.id)).toEqual([`cloud:/files/media/app/logs/${me.id}/${today()}-1.sealed`])
})

test('a log opens for the cloud that it was sealed for, and for nobody else', async () => {
  const { world, folder, me, ask, reported } = await start()
  ask()
  await expect.poll(() => reported()).toBe(1)
  const own = world.facts.get('logKey')
  // The key changes only after the upload. The same stored file cannot be read with the new key,
  // and can be again once the old one is back.
  world.step(() => world.facts.put('logKey', createLogKey()))
  expect(readLog(world, `${folder}/files`, me.id)).toBe('(these lines were sealed for another key)\n')
  world.step(() => world.facts.put('logKey', own))
  expect(readLog(world, `${folder}/files`, me.id)).toContain('收到日志上传命令')
})

// The stored time is ignored, so the first request sends the old file and the current log, but not
// `notes.txt`. The second sends only the current log, to which the upload itself has added lines.
// Counting goes on from 4, which gives 5, 6 and 7.
test('only what changed since is sent again, oldest first, under names that the day has not seen', async () => {
  const { ask, reported, world, me } = await start()
  const files = find('Files')
  // 1e11 ms is about three years.
  LocalStore.put('log_last_upload_time', Date.now() + 1e11) // the clock was ahead
  LocalStore.put('log_upload_count_', 4, { suffix: today() })
  await files.write('/cache/pelmo/2025_01_01.sealed', 'old')
  await files.write('/cache/pelmo/notes.txt', 'not a log')
  ask()
  await expect.poll(() => reported()).toBe(2)
  ask()
  await expect.poll(() => reported()).toBe(3)
  expect(world.logAddresses.get(me.id)!.map((address) => address.slice(-9))).toEqual([
    '-5.sealed',
    '-6.sealed',
    '-7.sealed',
  ])
  // Each upload overwrites this entry, so it holds the single address of the second one.
  expect(LocalStore.get('log_last_upload_info')?.urls).toHaveLength(1)
})
