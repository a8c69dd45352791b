import { showRatingIntroDialog } from '../account/rating/ratingPrompts'
import { logDebug, logWarning } from '../core/log'
import { navigateTo, type RouteName } from '../core/navigation'
import { findOrNull } from '../core/services'
import { writeJson } from '../models/json'
import { openRoomLink, openUserCardLink } from '../room/openRoomLink'
import { leaveToMain } from '../ui/layers/leaveToMain'
import { showFirstChargeDialog } from '../wallet/firstCharge/showFirstChargeDialog'
import { showVipBuySheet } from '../wallet/vip/showVipBuySheet'

const TAG = 'JumpManager'

type Parameters = Readonly<Record<string, string>>

/** The sheet lies over the chat with that person. Two names of links lead here. */
function openIntimacySheet({ target_uid: userId = '', scene = '' }: Parameters) {
  void navigateTo('/chatDetails', { arguments: userId, parameters: { operation: '3', scene } })
}

// Links lead there from chats, where somebody has greeted too many.
const GREETING_SCENES = ['主页打招呼次数不够', '私聊页面打招呼次数不够', '连续打招呼']

/** What links open besides pages: tabs, sheets and dialogs. Add new ones here. */
const targets: Readonly<Record<string, (parameters: Parameters) => unknown>> = {
  async main({ subPage = '', scene, operation }) {
    if (await leaveToMain()) findOrNull('MainPage')?.selectTab(subPage, scene, operation)
  },
  room: openRoomLink,
  room_personal_sheet: openUserCardLink,
  intimacy_chat_sheet: openIntimacySheet,
  relationship_chat_sheet: openIntimacySheet,
  first_charge_dialog: () => void showFirstChargeDialog(),
  vip_buy_sheet({ scene = '' }) {
    void showVipBuySheet(GREETING_SCENES.includes(scene) ? scene : '')
  },
  app_review_mission_dialog: showRatingIntroDialog,
}

// The pages of the start and of signing in would end what the person does. The last three need more than a link can
// carry: a code to repeat, pictures, the person whom one asks to be more than a friend.
const NOT_FOR_LINKS = [
  'splash',
  'login',
  'login_no_transition',
  'phoneNumber',
  'verifyCode',
  'registerInfo',
  'main_no_transition',
  'teenagerModeConfirm',
  'imagesPreview',
  'relationApply',
]

/** Opens a link without its scheme, `room?id=5`. An unknown one does nothing, and parameters are always texts. */
export async function openAppLink(link: string) {
  const { name, path, parameters } = readLink(link)
  logDebug(`🔗 路由路径: ${path}, 外显名: ${name}`, TAG)
  logDebug(`🔗 参数: ${writeJson(parameters)}`, TAG)
  if (Object.hasOwn(targets, path)) await targets[path]!(parameters)
  else if (NOT_FOR_LINKS.includes(path)) logWarning(`🔗 链接不能打开该页面: ${path}`, TAG)
  else void navigateTo(`/${path}` as RouteName, { parameters, keepsSheets: !parameters.operation })
}

/** One encoded text: a name for people, closed by "$", if there is one; the path; the parameters. */
function readLink(link: string): { name: string; path: string; parameters: Parameters } {
  const text = decodeURIComponent(link)
  const queryAt = `${text}?`.indexOf('?')
  const address = text.slice(0, queryAt)
  const pathAt = address.indexOf('$') + 1
  return {
    name: address.slice(0, Math.max(0, pathAt - 1)),
    path: address.slice(pathAt).replace(/^\/+/, ''),
    parameters: Object.fromEntries(new URLSearchParams(text.slice(queryAt + 1))),
  }
}
