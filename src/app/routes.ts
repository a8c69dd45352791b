/*
 * Maps each page name to its loader and, where needed, a guard, a transition and a `shownId`.
 * Pages come through `import()`, so their code is fetched when they are loaded; only the splash
 * page is imported outright and is there at once. `shownId` says whom or what a page is for:
 * navigation uses it to find a page that is already open, and `reloadApp` to write the link back
 * to it. The whole table passes through `behindLock` before anything else sees it.
 */
import { requireLogin } from '../account/signIn/requireLogin'
import { behindLock, isTeenModeOn } from '../account/teenager/teenMode'
import type { Opened, Route } from '../core/layers'
import { routeIdArgument } from '../core/routeIdArgument'
import { atHand } from '../core/Slot'
import splashPage from './SplashPage'

/**
 * Two names share this loader and differ only in their transition. A repeated `import()` of the
 * same module gives the one already loaded, so the second name costs no further download.
 */
const loginPage = () => import('../account/signIn/LoginPage')
/**
 * Both main names use this loader and must both keep the `requireLogin` guard: without it on one
 * of them, that name would open the main page to somebody who is signed out.
 */
const mainPage = () => import('./MainPage')
/**
 * Three names open this one page. Only `/teenagerModeClose` has a guard, as the other two must
 * also open while the lock is off.
 */
const teenagerPasswordPage = () => import('../account/teenager/TeenagerPasswordPage')

// For pages that need the child lock: while it is off, they lead to the page that turns it on.
const needsLock = () => (isTeenModeOn() ? undefined : '/teenagerModeCreate')

// A card opens the page with the moment's record in place of its id.
const momentIdArgument = (opened: Opened) =>
  routeIdArgument(opened) || String((opened.arguments as { id?: number } | undefined)?.id ?? '')

/** Every page of the app, by the name that links and other features use. */
export const routes = behindLock({
  '/splash': { load: atHand(splashPage), transition: 'none', isAboutToGo: true },
  '/login': { load: loginPage, transition: 'fade' },
  '/login_no_transition': { load: loginPage, transition: 'none' },
  '/main': { load: mainPage, guard: requireLogin },
  '/main_no_transition': { load: mainPage, guard: requireLogin, transition: 'none' },

  '/registerInfo': { load: () => import('../account/signIn/RegisterInfoPage') },
  '/phoneNumber': { load: () => import('../account/signIn/PhoneNumberPage') },
  '/verifyCode': { load: () => import('../account/signIn/VerifyCodePage') },
  '/setting': { load: () => import('../account/settings/SettingsPage') },
  '/safeSetting': { load: () => import('../account/settings/SafeSettingsPage') },
  '/about': { load: () => import('../account/settings/AboutPage') },
  '/feedback': { load: () => import('../account/feedback/FeedbackPage') },
  '/report': { load: () => import('../account/feedback/ReportPage') },
  '/blacklist': { load: () => import('../relation/BlacklistPage') },
  '/personal': { load: () => import('../account/personal/PersonalPage'), shownId: routeIdArgument },
  '/settingMineInfo': { load: () => import('../account/profile/EditProfilePage') },
  '/settingMinePhotos': { load: () => import('../account/profile/AlbumPage') },
  '/teenagerMode': {
    // With the lock on, the guard gives `undefined` and this page opens; with it off, the guard
    // gives `/teenagerModeCreate`, and that page opens in its place.
    load: () => import('../account/teenager/TeenagerModeEnabledPage'),
    guard: needsLock,
    // The empty function is needed: it takes the back step and does nothing with it.
    onBack() {}, // there is no way around it
  },
  '/teenagerModeCreate': { load: () => import('../account/teenager/TeenagerModeIntroPage') },
  '/teenagerModeSetPwd': { load: teenagerPasswordPage },
  '/teenagerModeConfirm': { load: teenagerPasswordPage },
  '/teenagerModeClose': { load: teenagerPasswordPage, guard: needsLock },
  '/teenagerModeRetrievePwd': { load: () => import('../account/teenager/TeenagerRetrievePasswordPage') },
  '/imagesPreview': { load: () => import('../ui/preview/ImagePreviewPage'), transition: 'fade' },

  '/chatList': { load: () => import('../im/conversations/MessageTab') },
  '/chatDetails': { load: () => import('../im/chat/ChatPage'), shownId: routeIdArgument },
  '/systemNoticeList': { load: () => import('../im/notices/SystemNoticePage') },
  '/interactMessage': { load: () => import('../im/notices/InteractionNoticePage') },
  '/newcomerList': { load: () => import('../im/notices/NewcomerListPage') },
  '/customerService': { load: () => import('../im/notices/CustomerServicePage') },

  '/room': { load: () => import('../room/page/RoomPage'), shownId: routeIdArgument },
  '/mineRooms': { load: () => import('../room/party/MineRoomsPage') },
  '/manageUsersList': { load: () => import('../room/admin/ManageUsersListPage') },

  '/web': { load: () => import('../web/page/WebPage') },

  '/followFansList': { load: () => import('../relation/lists/FollowFansListPage') },
  '/inviteList': { load: () => import('../room/invite/InviteFriendsPage') },
  '/relationApply': { load: () => import('../relation/apply/RelationApplyPage') },
  '/guardRank': { load: () => import('../relation/guard/GuardRankPage') },

  '/homeHandpick': { load: () => import('../home/meet/HandpickPage') },
  '/homeBalloon': { load: () => import('../home/HomePage') },
  '/soundCard': { load: () => import('../home/voice/SoundCardPage') },
  '/search': { load: () => import('../home/meet/SearchPage'), transition: 'fade' },
  '/emojiKitchen': { load: () => import('../home/kitchen/EmojiKitchenPage') },
  '/newcomerSayhiSetting': { load: () => import('../home/voice/NewcomerSayHiPage') },

  '/publishMoment': { load: () => import('../moment/publish/PublishMomentPage') },
  '/momentDetail': { load: () => import('../moment/detail/MomentDetailPage'), shownId: momentIdArgument },

  '/topup': { load: () => import('../wallet/topup/TopupPage') },
  '/topupRecord': { load: () => import('../wallet/topup/TopupRecordPage') },
  '/vipBuy': { load: () => import('../wallet/vip/VipBuyPage') },
  '/shop': { load: () => import('../wallet/dressUp/DressupPage') },

  '/missionCenter': { load: () => import('../mission/center/MissionCenterPage') },
  '/luckTreeRecord': { load: () => import('../mission/luckyTree/LuckTreeRecordsPage') },

  '/develop': { load: () => import('./develop/DevelopPage') },
  '/storageManager': { load: () => import('./develop/StoragePage') },
} satisfies Record<string, Route>)

/**
 * Takes the names from the table itself, so a new row is known here without a second list. This
 * works because `satisfies` checks the rows without widening the keys to `string`, and it needs
 * `behindLock` to keep those keys in the type it returns.
 */
type Names = { [name in keyof typeof routes]: true }
declare module '../core/navigation' {
  // Merged into the interface in `core/navigation`, which so learns the page names without
  // importing this table. An interface may extend a mapped type as long as its keys are known when
  // compiling, as they are here.
  interface Routes extends Names {}
}
