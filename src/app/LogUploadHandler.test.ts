import { expect, test } from 'vitest'
import { EVERYONES_CODE } from '../../cloud/account'
import { readLog } from '../../cloud/logs'
import { startTestCloud } from '../../testing/startTestCloud'
import { requestLogin } from '../account/accountApi'
import { LocalStore } from '../core/LocalStore'
import { logInfo } from '../core/log'
import { find } from '../core/services'
import { initFileLogger } from './initFileLogger'

async function start() {
  const cloud = await startTestCloud()
  const me = await cloud.signIn()
  await initFileLogger()
  const ask = (cmd = 'take_persistent_log') =>
    find('ImMessageHub').dispatchMessage({
      id: '1',
      elementType: 2,
      sender: 'prod_1',
      groupId: '',
      data: JSON.stringify({ cmd, data: {} }),
    })
  const reported = () => cloud.world.logAddresses[me.id]?.length ?? 0
  return { ...cloud, me, ask, reported }
}

test('the server asks for the log, and reads what was written a moment ago', async () => {
  const { world, folder, me, user, ask, reported } = await start()
  logInfo('你好，日志', 'room')
  await requestLogin('phone', { identifier: me.phone, verifyCode: EVERYONES_CODE })
  ask('something_else')
  ask()
  await expect.poll(() => reported()).toBe(1)
  const text = readLog(world, `${folder}/files`, me.id)
  expect(text).toMatch(/^Lumiq/)
  expect(text).toMatch(/\dZ I \[room\] 你好，日志\n/)
  expect(text).toContain(`identifier: ${me.phone}, verify_code: ***`)
  expect(text).not.toContain(user.accessToken!)
  const day = new Date().toLocaleDateString('sv').replaceAll('-', '')
  expect(world.logAddresses[me.id]).toEqual([`cloud:/files/media/app/logs/${me.id}/${day}-1.log`])
})

test('only what changed since is sent again, oldest first, under names of its own', async () => {
  const { ask, reported, world, me } = await start()
  const files = find('Files')
  await files.write('/cache/pelmo/2025_01_01.log', 'old')
  await files.write('/cache/pelmo/notes.txt', 'not a log')
  ask()
  await expect.poll(() => reported()).toBe(2)
  ask()
  await expect.poll(() => reported()).toBe(3)
  expect(world.logAddresses[me.id]!.map((address) => address.slice(-6))).toEqual(['-1.log', '-2.log', '-3.log'])
  expect(LocalStore.get('log_last_upload_info')?.urls).toHaveLength(1)
})
