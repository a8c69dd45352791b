import { signedIn } from '../account/signedIn'
import type { Route } from '../core/layers'
import { backToRoute, isRouteOnStack } from '../core/navigation'
import { atHand } from '../core/Slot'
import splashPage from './SplashPage'

const notBuilt: Route = { load: () => import('./NotBuiltPage') }
const loginPage = () => import('../account/LoginPage')
const mainPage = () => import('./MainPage')

// A second chat or personal page first closes what stands above the older one: the way back stays short.
function toOlder(name: string) {
  if (isRouteOnStack(name)) backToRoute(name)
  return undefined
}

/** Every page of the app, by the name that links and other features use. */
export const routes = {
  '/splash': { load: atHand(splashPage), transition: 'none' },
  '/login': { load: loginPage, transition: 'fade' },
  '/login_no_transition': { load: loginPage, transition: 'none' },
  '/main': { load: mainPage, guard: signedIn },
  '/main_no_transition': { load: mainPage, guard: signedIn, transition: 'none' },

  '/registerInfo': { load: () => import('../account/RegisterInfoPage') },
  '/phoneNumber': { load: () => import('../account/PhoneNumberPage') },
  '/verifyCode': { load: () => import('../account/VerifyCodePage') },
  '/setting': { load: () => import('../account/SettingsPage') },
  '/safeSetting': { load: () => import('../account/SafeSettingsPage') },
  '/about': { load: () => import('../account/AboutPage') },
  '/feedback': notBuilt,
  '/report': notBuilt,
  '/blacklist': notBuilt,
  '/personal': { ...notBuilt, guard: toOlder },
  '/settingMineInfo': notBuilt,
  '/settingMinePhotos': notBuilt,
  '/teenagerMode': notBuilt,
  '/teenagerModeCreate': notBuilt,
  '/teenagerModeSetPwd': notBuilt,
  '/teenagerModeConfirm': notBuilt,
  '/teenagerModeClose': notBuilt,
  '/teenagerModeRetrievePwd': notBuilt,
  '/imagesPreview': { ...notBuilt, transition: 'fade' },

  '/chatList': notBuilt,
  '/chatDetails': { ...notBuilt, guard: toOlder },
  '/systemNoticeList': notBuilt,
  '/interactMessage': notBuilt,
  '/newcomerList': notBuilt,
  '/customerService': notBuilt,

  '/room': notBuilt,
  '/mineRooms': notBuilt,
  '/manageUsersList': notBuilt,

  '/web': notBuilt,

  '/followFansList': notBuilt,
  '/inviteList': notBuilt,
  '/relationApply': notBuilt,
  '/guardRank': notBuilt,

  '/homeHandpick': notBuilt,
  '/homeBalloon': notBuilt,
  '/soundCard': notBuilt,
  '/search': { ...notBuilt, transition: 'fade' },
  '/emojiKitchen': notBuilt,
  '/newcomerSayhiSetting': notBuilt,

  '/publishMoment': notBuilt,
  '/momentDetail': notBuilt,

  '/topup': notBuilt,
  '/topupRecord': notBuilt,
  '/vipBuy': notBuilt,
  '/shop': notBuilt,

  '/missionCenter': notBuilt,
  '/luckTreeRecord': notBuilt,

  '/develop': { load: () => import('./develop/DevelopPage') },
  '/storageManager': { load: () => import('./develop/StoragePage') },
} satisfies Record<string, Route>

type Names = { [name in keyof typeof routes]: true }
declare module '../core/navigation' {
  interface Routes extends Names {}
}
