/*
 * Lets the first sending of an invitation fail for want of a connection, has it go out later
 * without a tap, and then invites again. The count in the history tells whether a message was sent
 * anew or repeated.
 */
import { expect, test, vi } from 'vitest'
import { addPerson } from '../../cloud/people/people'
import { startTestCloud } from '../../testing/startTestCloud'
import { askAgain } from '../core/reachability'
import { find } from '../core/services'
import { sendWritten } from './sendWritten'
import { writeMessage } from './writeMessage'

test('an invitation that goes out late by itself is noted, and the next one is another one', async () => {
  const { world, user, signIn } = await startTestCloud()
  const me = await signIn()
  const im = find('ImManager')
  user.session!.keep(im.login(me.id, user.accessToken!))
  const { id } = world.step(() => addPerson(world, { isRegistered: true }))
  const { sendMessage, historyPage } = find('ImConversationService')
  const noteArrival = vi.fn()
  const invite = () => sendWritten(`invite ${id}`, () => writeMessage(id, { data: '来玩吗' }), sendMessage, noteArrival)
  const arrived = async () => (await historyPage(id)).data?.length

  // Only the first wait is answered with false; later ones reach the real connection.
  vi.spyOn(im, 'waitUntilConnected').mockResolvedValueOnce(false)
  expect((await invite())?.isSuccess).toBe(false)
  expect(noteArrival).not.toHaveBeenCalled()
  await im.waitUntilConnected(5000)
  askAgain()
  await expect.poll(arrived).toBe(1)
  await expect.poll(() => noteArrival.mock.calls).toHaveLength(1)
  // The late arrival has cleared the kept message, so this writes one with its own id and the
  // count becomes 2.
  await invite()
  expect(await arrived()).toBe(2)
})
