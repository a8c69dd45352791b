import { UserMotionStatistics } from '../src/app/UserMotionStatistics'
import { find, provide } from '../src/core/services'
import type { UserTokenModel } from '../src/models/session'
import type { AudioService } from '../src/platform/audio'
import type { MemoryBox } from '../src/platform/KeyValueBox'
import { permissions } from '../src/platform/permissions'
import { RoomController } from '../src/room/RoomController'
import { RoomManager } from '../src/room/RoomManager'
import { provideApp } from './provideApp'
import { TestGames } from './TestGames'

/**
 * The app of somebody who enters rooms. For several people at once, import this file anew for each of them. `box` holds
 * what their phone has stored.
 */
export function openRoomPhone(url: string, login: UserTokenModel, audio: AudioService, box?: MemoryBox) {
  const { user } = provideApp(url, { device: `test-${login.userId}`, box })
  user.setToken(login)
  provide('AudioService', audio)
  provide('GamePlatform', new TestGames())
  provide('UserMotionStatistics', new UserMotionStatistics())
  provide('RoomManager', new RoomManager())
  permissions.status = async () => 'granted'
  return {
    isConnected: find('ImManager').isConnected,
    enter: (roomId: number) => new RoomController(roomId, null),
    logout: find('ImManager').login(login.userId, login.accessToken),
  }
}
