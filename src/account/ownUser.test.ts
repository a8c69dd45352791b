/*
 * Follows the own record through a start without a network: it is loaded and stored while the test
 * cloud answers, restored from the device while nothing can be reached, and loaded anew once the
 * network manager hears of wifi.
 */
import { expect, onTestFinished, test } from 'vitest'
import { startTestCloud } from '../../testing/startTestCloud'
import { provide } from '../core/services'
import { provideUserStore } from '../core/UserStore'
import { isVoiceAssessed } from '../home/letters/voiceAssessment'
import { AppRequest } from '../net/AppRequest'
import { NetworkManager } from '../net/NetworkManager'
import type { NetworkKind } from '../platform/network'
import { refreshMineConfig, refreshMyConfig, refreshSelfInfo, saveToken, storeOwnUser } from './ownUser'
import { restoreSession } from './signIn/restoreSession'

test('a start without a network shows who one is, and asks anew as soon as there is one', async () => {
  const { signIn, world, origin } = await startTestCloud()
  const me = await signIn({ nickname: '小雨' })
  saveToken()
  // Has to run before the loads end: this effect writes the copies that `restoreSession` reads
  // below.
  onTestFinished(storeOwnUser())
  await Promise.all([refreshSelfInfo(), refreshMineConfig(), refreshMyConfig()])

  // Replaced once the manager subscribes, so that the test can announce a network itself.
  let tell: (kinds: NetworkKind[]) => void = () => {}
  const network = new NetworkManager({
    networks: async () => ['none'],
    onNetworks: (hear) => {
      tell = hear
      return () => {}
    },
    isReachable: async () => true,
    interfaceNames: async () => [],
  })
  onTestFinished(() => network.dispose())
  onTestFinished(provide('NetworkManager', network))
  AppRequest.init({ baseURL: 'http://localhost:1' })
  const user = provideUserStore()
  restoreSession()
  expect(user.mineInfo.value?.nickname).toBe('小雨')
  expect(user.mineConfig.value?.emojiKitchen).toContain('kitchen')
  expect(isVoiceAssessed()).toBe(false)
  const refreshed = refreshSelfInfo()
  // Leaves time for an attempt at the unreachable address; the name changes only afterwards, so
  // '大雨' must come from a later request.
  await new Promise((soon) => setTimeout(soon, 50))
  world.step(() => world.people.change(me.id, { nickname: '大雨' }))
  AppRequest.init({ baseURL: origin })
  tell(['wifi'])
  await refreshed
  expect(user.mineInfo.value?.nickname).toBe('大雨')
})
