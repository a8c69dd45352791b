/*
 * Opens the person's own room against a test cloud in two situations: the server refuses until the
 * name is certified, and the answer to the creation is held back while the room is asked for
 * again. Both sign in and load profile and settings first, because openOwnPartyRoom reads the room
 * id and the phone number from the user store to choose its path.
 */
import { expect, test, vi } from 'vitest'
import { installPages } from '../../../testing/installPages'
import { routeHistory } from '../../../testing/routeHistory'
import { startTestCloud } from '../../../testing/startTestCloud'
import { refreshMyConfig, refreshSelfInfo } from '../../account/ownUser'
import { layers } from '../../core/layers'
import { clearStackTo } from '../../core/navigation'
import { remoteFlags } from '../../core/remoteFlags'
import { provide } from '../../core/services'
import { AppRequest } from '../../net/AppRequest'
import { RoomManager } from '../RoomManager'
import { openOwnPartyRoom } from './ownRoom'

const top = (name: string) => expect.poll(() => layers.peek().at(-1)!.path).toBe(name)

test('whoever opens a room of their own has to certify their name first, and then enters it', async () => {
  const { signIn, user } = await startTestCloud()
  await signIn()
  await Promise.all([refreshSelfInfo(), refreshMyConfig()])
  remoteFlags.is_switch.value = true
  provide('RoomManager', new RoomManager())
  installPages()
  void clearStackTo('/main')

  void openOwnPartyRoom()
  await top('create_party_alert_deny')
  // Closing with true accepts the offer, so createPartyRoom goes on to certifyRealName. A falsy
  // result would end it with null and no room.
  layers.peek().at(-1)!.close(true)
  await top('/web')
  const page = layers.peek().at(-1)!
  await fetch((page.arguments as { url: string }).url, { method: 'POST' })
  page.close()
  await top('/room')
  const { roomId } = user.mineInfo.peek()!
  expect(routeHistory()).toEqual(['/main', expect.stringContaining(`id=${roomId}`)])
  expect(roomId).toBeGreaterThan(0)
})

test('who opens a room of their own again, since no answer has come, gets one room', async () => {
  const { signIn, hold, site, user, origin } = await startTestCloud({ knowsRepeats: false })
  await signIn({ isRealNameKnown: true })
  await Promise.all([refreshSelfInfo(), refreshMyConfig()])
  // The short timeout lets the first call finish while its answer is still held. Without it the
  // await below would never end, as release comes after it.
  AppRequest.init({ baseURL: origin, timeout: 300 })
  provide('RoomManager', new RoomManager())
  const serve = vi.spyOn(site, 'fetch')
  const release = hold('/api/v1/room/create')
  await openOwnPartyRoom()
  const again = openOwnPartyRoom()
  release()
  await again
  expect(user.mineInfo.peek()!.roomId).toBeGreaterThan(0)
  // Two calls, but a single create request reaches the server.
  expect(serve.mock.calls.filter(([{ url }]) => url.endsWith('/room/create'))).toHaveLength(1)
})
