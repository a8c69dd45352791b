/*
 * Builds the app's long-lived services and registers them by name with `provide`, so that other
 * code gets them with `find`. `initServices` runs first and one step at a time, since later steps
 * use what earlier ones have read or registered: device constants, then network and statistics,
 * then requests and messages, and last the stored login. `initBackgroundServices` comes after it,
 * because it finds services that were registered there. The interface at the end gives `find` its
 * types.
 */
import { checkAppVersion } from '../account/checkAppVersion'
import { LevelConfigService } from '../account/LevelConfigService'
import { restoreSession, storedUserId } from '../account/signIn/restoreSession'
import type { SessionRoutines } from '../account/signIn/sessionRoutines'
import { type DeviceConstants, deviceConstants, readDeviceConstants, readScreenMetrics } from '../core/device'
import { LocalStore } from '../core/LocalStore'
import { logError } from '../core/log'
import { isFlagOn } from '../core/remoteFlags'
import { find, provide } from '../core/services'
import { baseUrlFor, outsideUrl, settings } from '../core/settings'
import { endTrackingAccount, initTracking } from '../core/tracking'
import { tr } from '../core/translations'
import { deviceLanguage } from '../core/translations/language'
import { provideUserStore } from '../core/UserStore'
import type { GiftManager } from '../gift/effects/GiftManager'
import { GiftMessageListener } from '../gift/GiftMessageListener'
import { ImConversationService } from '../im/ImConversationService'
import { ImManager } from '../im/ImManager'
import { type ImMessageHub, provideImMessageHub } from '../im/ImMessageHub'
import { PushService } from '../im/PushService'
import { AppRequest } from '../net/AppRequest'
import { BusinessConfigStore } from '../net/BusinessConfigStore'
import { ImageCache } from '../net/ImageCache'
import { onLoginExpired } from '../net/loginStatus'
import { NetworkManager, networkNames } from '../net/NetworkManager'
import { UploadManager } from '../net/UploadManager'
import { BrowserAnalytics } from '../platform/analytics'
import { BrowserAttribution } from '../platform/attribution'
import { type AudioService, browserAudio } from '../platform/audio'
import type { Device } from '../platform/device'
import { browserGallery, type Gallery } from '../platform/gallery'
import type { GamePlatform } from '../platform/games'
import { socketMessages } from '../platform/messages/MessageService'
import { BrowserNetwork } from '../platform/network'
import { BrowserOneClickLogin, type OneClickLogin } from '../platform/OneClickLogin'
import { Outbox } from '../platform/Outbox'
import { BrowserPictures } from '../platform/pictures/PictureStore'
import { BrowserPush } from '../platform/push'
import { deviceNow } from '../platform/serverClock'
import { BrowserWeChatLogin, type WeChatLogin } from '../platform/WeChatLogin'
import { type FollowStatusStore, provideFollowStatusStore } from '../relation/FollowStatusStore'
import { IntimacyConfigService } from '../relation/intimacy/IntimacyConfigService'
import { RelationNews } from '../relation/RelationNews'
import { RoomManager } from '../room/RoomManager'
import type { DressUp } from '../ui/people/dressUp'
import { BackpackRedDot } from '../wallet/BackpackRedDot'
import { dressUp } from '../wallet/dressUp/dressCatalogue'
import type { FirstChargePopups } from '../wallet/firstCharge/FirstChargePopups'
import { PaymentMessageListener } from '../wallet/PaymentMessageListener'
import { JumpManager } from '../web/JumpManager'
import { FlyBannerQueue } from './FlyBannerQueue'
import { followOtherTabs } from './followOtherTabs'
import type { LaunchDialogQueue } from './LaunchDialogQueue'
import { trackAppStartAndEnd, watchLifecycle } from './lifecycle'
import { endExpiredLogin, logout } from './logout'
import type { MainPageController } from './MainPageController'
import { runPostLoginTasks } from './runPostLoginTasks'
import { tellLateAnswers } from './tellLateAnswers'
import { UserMotionStatistics, updateDailyLaunchCount } from './UserMotionStatistics'

/** Starts everything that the first page needs, in this order. A new service is added here. */
export async function initServices(device: Device) {
  readScreenMetrics(device)
  provide('Gallery', browserGallery)
  provide('ImageCache', new ImageCache(new BrowserPictures()))
  // Awaited before the login services and the message connection are made: both take `androidId`
  // from these constants, and an empty id if there are none.
  await readDeviceConstants(device)
  const network = new NetworkManager(new BrowserNetwork([outsideUrl('reachable')]))
  provide('NetworkManager', network)
  // The method is handed over without its object, so it has to work when called as a plain
  // function.
  watchLifecycle(network.onLifecycleChange)
  // A start counts as a return to the app; `watchLifecycle` writes the same key at each later
  // `resumed`.
  LocalStore.put('app_resumed_time', deviceNow())
  updateDailyLaunchCount()
  // The network name goes in as a function, so that it is read when asked for and not fixed at the
  // start. The user id comes from storage, because the session is restored only further down.
  // `trackAppStartAndEnd` has to follow, as it may report `app_start` at once.
  await initTracking(openStatistics(), () => networkNames[network.currentType].analytics, storedUserId())
  trackAppStartAndEnd()
  provideLogins(deviceConstants())
  AppRequest.init()
  // Set before the version check and before the login is restored, so that a refusal by the server
  // already finds its handler.
  onLoginExpired(endExpiredLogin)
  tellLateAnswers()
  provide('UploadManager', new UploadManager())
  provide('BusinessConfigStore', new BusinessConfigStore())
  provideUserStore()
  provideImMessageHub()
  provide('ImManager', new ImManager(socketMessages(messageConnection())))
  provide('ImConversationService', new ImConversationService())
  provide('AudioService', browserAudio(baseUrlFor('prod')))
  provide('RoomManager', new RoomManager())
  provideFollowStatusStore()
  provide('PushService', new PushService(new BrowserPush()))
  provide('JumpManager', new JumpManager())
  provide('SessionRoutines', { runPostLoginTasks, logout })
  provide('DressUp', dressUp)
  provide('BackpackRedDot', new BackpackRedDot())
  // Nothing keeps these three instances: they are made only for what their constructors do.
  new PaymentMessageListener()
  new GiftMessageListener()
  new RelationNews()
  provide('LevelConfigService', new LevelConfigService())
  provide('IntimacyConfigService', new IntimacyConfigService())
  // Before the version check: it may switch on the layer that shows them.
  provide('FlyBannerQueue', new FlyBannerQueue())
  // Awaited because the next line reads a flag that it brings. With flags stored by an earlier
  // start it returns without waiting for the server; on a first start it waits for the answer, or
  // until the request has failed.
  await checkAppVersion()
  if (isFlagOn('need_force_update')) find('UserStore').clearSession()
  else restoreSession()
  followOtherTabs()
  // True after either branch above: a forced update has cleared the session, or there was no
  // usable login to restore. Tracking began with the stored user id, so it has to be told that
  // this account is not signed in.
  if (!find('UserStore').isLoggedIn) {
    endTrackingAccount() // the stored login may have run out
    find('OneClickLogin').renewPreGetToken() // signing out prepares it again
  }
  provide('UserMotionStatistics', new UserMotionStatistics())
}

/**
 * A function and not a constant, so that the device constants are looked up when `initServices`
 * calls it, after they have been read.
 */
const messageConnection = () => ({
  url: baseUrlFor('prod'),
  device: deviceConstants()?.androidId ?? '',
  language: deviceLanguage,
  onTrouble: (error: unknown) => logError(String(error), 'im'),
})

/**
 * Both statistics services write to the same outbox, and so to one receiver. `Files` must be
 * provided before `initServices` runs, since it is needed here.
 */
function openStatistics() {
  // With `||` an empty setting falls back to the default address as well, which `??` would not do.
  const receiver = settings.analyticsReceiver || outsideUrl('analytics')
  const outbox = new Outbox({ files: find('Files'), name: 'statistics', receiver })
  return {
    analytics: new BrowserAnalytics(outbox, settings.analyticsAppId),
    attribution: new BrowserAttribution(outbox, settings.attributionAppKey),
  }
}

/**
 * Has to run before the end of `initServices`, which finds `OneClickLogin` whenever nobody is
 * signed in.
 */
function provideLogins(device: DeviceConstants | null) {
  provide('OneClickLogin', new BrowserOneClickLogin(outsideUrl('carrier'), device?.androidId ?? ''))
  provide(
    'WeChatLogin',
    new BrowserWeChatLogin(outsideUrl('wechat'), {
      title: tr('微信授权登录'),
      hint: tr('本机上选择一个身份，继续登录 Lumiq'),
      refuse: tr('拒绝'),
    }),
  )
}

/** Starts what the first page does not wait for. */
export async function initBackgroundServices() {
  // None of these calls is awaited, so a slow one holds up neither the others nor the caller.
  void startFileLogger()
  void find('BusinessConfigStore').load({ force: true })
  void find('LevelConfigService').load()
  const user = find('UserStore')
  // What follows belongs to an account. `endLogin` clears the image cache again when that account
  // leaves.
  if (!user.isLoggedIn) return
  void find('ImageCache').open()
  void find('IntimacyConfigService').preload()
  // A restored login has no login type, so `runSteps` reports no login event for it.
  void runPostLoginTasks('')
}

/** A failure is only logged: the app works without its log file. */
async function startFileLogger() {
  try {
    // Imported only here, so that a module that fails to load ends in the same `catch` as a logger
    // that fails to start.
    const { initFileLogger } = await import('./initFileLogger')
    initFileLogger()
  } catch (error) {
    logError(`日志文件初始化失败: ${error}`)
  }
}

/** All services, by the names under which `find` gives them. */
declare module '../core/services' {
  // TypeScript merges this with the interface in `core/services`. An entry is only a type and
  // registers nothing: `MainPage`, `GiftManager` and `LaunchDialogQueue`, for example, are not
  // provided by `initServices`, and `find` can give them only once something else has done so.
  interface Services {
    AudioService: AudioService
    BackpackRedDot: BackpackRedDot
    BusinessConfigStore: BusinessConfigStore
    DressUp: DressUp
    FirstChargePopups: FirstChargePopups
    FlyBannerQueue: FlyBannerQueue
    FollowStatusStore: FollowStatusStore
    Gallery: Gallery
    GamePlatform: GamePlatform
    GiftManager: GiftManager
    ImConversationService: ImConversationService
    ImManager: ImManager
    ImMessageHub: ImMessageHub
    ImageCache: ImageCache
    IntimacyConfigService: IntimacyConfigService
    JumpManager: JumpManager
    LaunchDialogQueue: LaunchDialogQueue
    LevelConfigService: LevelConfigService
    MainPage: MainPageController
    NetworkManager: NetworkManager
    OneClickLogin: OneClickLogin
    PushService: PushService
    RoomManager: RoomManager
    SessionRoutines: SessionRoutines
    UploadManager: UploadManager
    UserMotionStatistics: UserMotionStatistics
    WeChatLogin: WeChatLogin
  }
}
