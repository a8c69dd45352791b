import { isFirstForAccount } from '../../core/isFirstForAccount'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { type ChatAuth, ChatRefusal } from '../../models/chatAuth'
import { ElementType, type ImMessage } from '../../models/im'
import type { ApiResponse } from '../../net/ApiResponse'
import { isUnanswered } from '../../net/isUnanswered'
import { serverNow } from '../../platform/serverClock'
import { showToast } from '../../ui/toast'
import { payloadOf } from '../payloadOf'
import type { PreSendCheck } from '../SendQueue'
import { customContent } from '../writeMessage'
import { fetchChatAuth } from './chatApi'
import { insertIntimacyHintTip, insertSayHiLimitTip, insertVipTip } from './chatTips'
import { FATE_SCENE, greetingFor } from './greetingFor'
import { showIntimacyImageAlert } from './showIntimacyImageAlert'

interface Chat {
  /** Where the chat was opened from. */
  scene: string | null
  /** The oldest first. */
  messages: readonly ImMessage[]
  /** The intimacy level of the two; null: it can't be loaded now. */
  findLevel: () => Promise<number | null>
}

/**
 * Asks the server whether a message may be sent, and turns a first text into a greeting. If it may not, the person is
 * told why. Once the two have talked, only photos are checked: the service can refuse texts itself, and they go sooner.
 */
export function checkMaySend(chat: () => Chat): PreSendCheck {
  let haveTalked = false
  return async (message, afterwards) => {
    const isPhoto = message.elementType === ElementType.image
    // The notice of a liked voice goes with the words before it.
    if ((haveTalked && !isPhoto) || payloadOf(message).cmd === 'sound_card_like') return message
    const { session } = find('UserStore')
    const auth = await fetchAuthWithRetries(message)
    if (session?.isClosed) return null
    if (isUnanswered(auth)) throw auth
    if (!auth.isSuccess || (isPhoto && !auth.data?.allowSendImg)) {
      tellWhyNot(auth, message, chat().scene)
      return null
    }
    haveTalked = auth.data?.chatted !== 0
    if (haveTalked) return message
    afterwards(() => void showLevelHintOnce(message.receiver, chat().findLevel))
    return message.elementType === ElementType.text ? asGreeting(message, chat()) : message
  }
}

const RETRY_FOR_MS = 15_000
const RETRY_AFTER_MS = 1000

/** A short loss of the network, as in a lift, does not stop the message. */
async function fetchAuthWithRetries(message: ImMessage): Promise<ApiResponse<ChatAuth>> {
  for (;;) {
    const auth = await fetchChatAuth(message.receiver)
    if (!isUnanswered(auth) || serverNow() - message.time > RETRY_FOR_MS) return auth
    await new Promise((soon) => setTimeout(soon, RETRY_AFTER_MS))
  }
}

function asGreeting(message: ImMessage, { scene, messages }: Chat): ImMessage {
  const earlier = messages.slice(
    0,
    messages.findIndex(({ id }) => id === message.id),
  )
  const before = earlier.findLast(({ status }) => status !== 'tip') ?? null
  const greeting = greetingFor(message.data, { scene, before, ownId: message.sender })
  return message.with(customContent('accessory_text', greeting))
}

/** Tells each account once that writing to each other leads to the first intimacy level. */
async function showLevelHintOnce(peer: number, findLevel: Chat['findLevel']) {
  if ((await findLevel()) === 0 && isFirstForAccount('did_show_relationship_tip')) void insertIntimacyHintTip(peer)
}

function tellWhyNot(auth: ApiResponse<ChatAuth>, { receiver, elementType }: ImMessage, scene: string | null) {
  switch (auth.code) {
    case ChatRefusal.peopleLimit: {
      const from = scene === FATE_SCENE ? '主页打招呼次数不够' : '私聊页面打招呼次数不够'
      return void insertVipTip(receiver, '今日打招呼人数已达上限，开通VIP打招呼次数翻倍！', from)
    }
    case ChatRefusal.messageLimit:
      return void insertVipTip(receiver, '24小时内打招呼受限，开通VIP可提升次数上限，', '连续打招呼')
    case ChatRefusal.memberMessageLimit:
      return void insertSayHiLimitTip(receiver)
    case ChatRefusal.memberPeopleLimit:
      return showToast(tr('打招呼人数已达上限'))
  }
  // The server has allowed texts: so it refused the photo because the two aren't close enough.
  if (elementType === ElementType.image && auth.isSuccess) void showIntimacyImageAlert()
  else showToast(auth.isSuccess ? tr('无发送权限') : auth.errorMessage)
}
