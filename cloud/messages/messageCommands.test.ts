/*
 * Sends each kind in `chatKinds` through the `message` command to a connected test device, and
 * checks that the app's `dataOf` can read what arrives.
 */
import { expect, test } from 'vitest'
import { dataOf } from '../../src/im/kinds/dataOf'
import { chatKinds, isChatCmd } from '../../src/models/chatKinds'
import { openTestConnection } from '../../testing/openTestConnection'
import { startTestCloud } from '../../testing/startTestCloud'
import { startLogin } from '../people/logins'
import { livedInId, partnerId } from '../people/seededPeople'
import { runCommand } from '../server/commands'
import { message } from './messageCommands'

test('a command shows any kind of message, and the app can read it', async () => {
  const { world, folder, origin: url } = await startTestCloud()
  const { heard, state } = openTestConnection({
    url,
    userId: partnerId,
    token: world.step(() => startLogin(world, partnerId)),
  })
  await expect.poll(() => state.isConnected).toBe(true)
  for (const cmd of Object.keys(chatKinds)) {
    runCommand({ message }, { world, folder }, ['message', String(livedInId), String(partnerId), cmd])
  }
  // Waits for the exact number, so a kind that is lost on the way fails here and not as an empty
  // list below.
  await expect.poll(() => heard.length).toBe(Object.keys(chatKinds).length)
  // Failures are collected first, so that a failing run shows the unreadable messages themselves.
  const unread = heard.filter(({ message }) => {
    const { cmd } = JSON.parse(message.data)
    return !isChatCmd(cmd) || !dataOf(cmd, message)
  })
  expect(unread).toEqual([])
})
