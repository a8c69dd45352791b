/*
 * Drives the teen lock end to end against a test cloud: one signed-in user closes it, fails with
 * another code, then opens it, each step building on the one before.
 */
import { expect, test } from 'vitest'
import { MyConfigModel } from '../../src/models/session'
import { AppRequest } from '../../src/net/AppRequest'
import { startTestCloud } from '../../testing/startTestCloud'

test('only the code that closed the lock opens it', async () => {
  const { signIn } = await startTestCloud()
  await signIn()
  const turn = async (isOn: boolean, password: string) =>
    (await AppRequest.post('/api/v1/user/teen_mode', { data: { action_type: isOn ? 1 : 0, password } })).isSuccess
  const isLocked = async () => (await AppRequest.get('/api/v1/user/conf', { as: MyConfigModel })).data!.teenMode
  // Both are valid hex codes, so a refusal comes from the lock, not the format check.
  const [code, other] = ['a'.repeat(32), 'b'.repeat(32)]

  expect(await turn(true, code)).toBe(true)
  expect(await turn(true, other)).toBe(false)
  expect(await turn(false, other)).toBe(false)
  expect(await isLocked()).toBe(1)
  expect(await turn(false, code)).toBe(true)
  expect(await isLocked()).toBe(0)
})
