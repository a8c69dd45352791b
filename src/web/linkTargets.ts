import { showRatingIntroDialog } from '../account/rating/ratingPrompts'
import { navigateTo, type Routes } from '../core/navigation'
import { findOrNull } from '../core/services'
import { askBeforeRoomLink, openRoomLink, openUserCardLink } from '../room/openRoomLink'
import { leaveToMain } from '../ui/layers/leaveToMain'
import { showFirstChargeDialog } from '../wallet/firstCharge/showFirstChargeDialog'
import { showVipBuySheet } from '../wallet/vip/showVipBuySheet'

/** What links open, by its name. Each page has to say here what a link may do with it. */
export const linkTargets: Readonly<Record<PageName, Target> & Record<string, Target>> = {
  main: {
    async open({ subPage = '', scene, operation }) {
      if (await leaveToMain()) findOrNull('MainPage')?.selectTab(subPage, scene, operation)
    },
    ask: 'showsOnly',
  },
  room: { open: openRoomLink, ask: askBeforeRoomLink },
  room_personal_sheet: { open: openUserCardLink, ask: 'showsOnly' },
  intimacy_chat_sheet: { open: openIntimacySheet, ask: 'showsOnly' },
  relationship_chat_sheet: { open: openIntimacySheet, ask: 'showsOnly' },
  first_charge_dialog: { open: () => void showFirstChargeDialog(), ask: 'showsOnly' },
  vip_buy_sheet: {
    open: ({ scene = '' }) => void showVipBuySheet(GREETING_SCENES.includes(scene) ? scene : ''),
    ask: 'showsOnly',
  },
  app_review_mission_dialog: { open: showRatingIntroDialog, ask: 'showsOnly' },

  // The pages of the start and of signing in would end what the person does.
  splash: 'notForLinks',
  main_no_transition: 'notForLinks',
  login: 'notForLinks',
  login_no_transition: 'notForLinks',
  registerInfo: 'notForLinks',
  phoneNumber: 'notForLinks',
  verifyCode: 'notForLinks',
  // They need more than a link can carry: a code to repeat, pictures, the person whom one asks to be more than a friend.
  teenagerModeConfirm: 'notForLinks',
  imagesPreview: 'notForLinks',
  relationApply: 'notForLinks',

  setting: 'page',
  safeSetting: 'page',
  about: 'page',
  feedback: 'page',
  report: 'page',
  blacklist: 'page',
  personal: 'page',
  settingMineInfo: 'page',
  settingMinePhotos: 'page',
  teenagerMode: 'page',
  teenagerModeCreate: 'page',
  teenagerModeSetPwd: 'page',
  teenagerModeClose: 'page',
  teenagerModeRetrievePwd: 'page',
  chatList: 'page',
  chatDetails: 'page',
  systemNoticeList: 'page',
  interactMessage: 'page',
  newcomerList: 'page',
  customerService: 'page',
  mineRooms: 'page',
  manageUsersList: 'page',
  web: 'page',
  followFansList: 'page',
  inviteList: 'page',
  guardRank: 'page',
  homeHandpick: 'page',
  homeBalloon: 'page',
  soundCard: 'page',
  search: 'page',
  emojiKitchen: 'page',
  newcomerSayhiSetting: 'page',
  publishMoment: 'page',
  momentDetail: 'page',
  topup: 'page',
  topupRecord: 'page',
  vipBuy: 'page',
  shop: 'page',
  missionCenter: 'page',
  luckTreeRecord: 'page',
  develop: 'page',
  storageManager: 'page',
}

export type Parameters = Readonly<Record<string, string>>

/**
 * Anybody can lay a link before somebody. Whatever enters a room, opens a microphone, sends, buys or changes something
 * therefore has an `ask`: it shows where the link leads, and a link from outside waits for the answer.
 */
type Target =
  /** The page of this name. It only shows something, and does nothing by being opened. */
  | 'page'
  | 'notForLinks'
  | { open(parameters: Parameters): unknown; ask: 'showsOnly' | ((parameters: Parameters) => Promise<unknown>) }

/** The sheet lies over the chat with that person. Two names of links lead here. */
function openIntimacySheet({ target_uid: userId = '', scene = '' }: Parameters) {
  void navigateTo('/chatDetails', { arguments: userId, parameters: { operation: '3', scene } })
}

// Links lead there from chats, where somebody has greeted too many.
const GREETING_SCENES = ['主页打招呼次数不够', '私聊页面打招呼次数不够', '连续打招呼']

type PageName = keyof Routes extends infer Path ? (Path extends `/${infer Name}` ? Name : never) : never
