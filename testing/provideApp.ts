import { onTestFinished } from 'vitest'
import { useBox } from '../src/core/LocalStore'
import { useSignOfLife } from '../src/core/reach'
import { provide } from '../src/core/services'
import { provideUserStore } from '../src/core/UserStore'
import { ImConversationService } from '../src/im/ImConversationService'
import { ImManager } from '../src/im/ImManager'
import { provideImMessageHub } from '../src/im/ImMessageHub'
import { AppRequest } from '../src/net/AppRequest'
import { MemoryFiles } from '../src/platform/files'
import { MemoryBox } from '../src/platform/KeyValueBox'
import { socketMessages } from '../src/platform/messages/MessageService'
import { provideFollowStatusStore } from '../src/relation/FollowStatusStore'

/** The services that most of the app needs, connected to the cloud at this address. */
export function provideApp(url: string, { timeout = 2000, device = 'test' } = {}) {
  const box = new MemoryBox()
  useBox(box)
  provide('Files', new MemoryFiles())
  AppRequest.init({ baseURL: url, timeout })
  // Otherwise the app would go on looking for a cloud that has ended.
  onTestFinished(() => useSignOfLife(async () => true))
  const user = provideUserStore()
  provideImMessageHub()
  provideFollowStatusStore()
  provide('ImManager', new ImManager(socketMessages({ url, device, language: () => 'zh', onTrouble() {} })))
  provide('ImConversationService', new ImConversationService())
  return { box, user }
}
