import { onTestFinished } from 'vitest'
import { setStorage } from '../src/core/LocalStore'
import { setServerProbe } from '../src/core/reachability'
import { provide } from '../src/core/services'
import { provideUserStore } from '../src/core/UserStore'
import { ImConversationService } from '../src/im/ImConversationService'
import { ImManager } from '../src/im/ImManager'
import { provideImMessageHub } from '../src/im/ImMessageHub'
import { AppRequest } from '../src/net/AppRequest'
import { MemoryBox } from '../src/platform/KeyValueBox'
import { socketMessages } from '../src/platform/messages/MessageService'
import { provideFollowStatusStore } from '../src/relation/FollowStatusStore'
import { MemoryFiles } from './MemoryFiles'

/** The services that most of the app needs, connected to the cloud at this address. */
export function provideApp(url: string, { timeout = 2000, device = 'test', box = new MemoryBox() } = {}) {
  setStorage(box)
  provide('Files', new MemoryFiles())
  AppRequest.init({ baseURL: url, timeout })
  // Otherwise the app would go on looking for a cloud that has ended.
  onTestFinished(() => setServerProbe(async () => true))
  const user = provideUserStore()
  provideImMessageHub()
  provideFollowStatusStore()
  provide('ImManager', new ImManager(socketMessages({ url, device, language: () => 'zh', onTrouble() {} })))
  provide('ImConversationService', new ImConversationService())
  return { box, user }
}
