import { isFirstForAccount } from '../../core/isFirstForAccount'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { type ChatAuth, ChatRefusal } from '../../models/chatAuth'
import { ElementType, type ImMessage } from '../../models/im'
import type { ApiResponse } from '../../net/ApiResponse'
import { showToast } from '../../ui/toast'
import type { Check } from '../Outgoing'
import { customContent } from '../writeMessage'
import { fetchChatAuth } from './chatApi'
import { FATE_SCENE, greetingFor } from './greetingFor'
import { showIntimacyImageAlert } from './showIntimacyImageAlert'
import { insertIntimacyHintTip, insertSayHiLimitTip, insertVipTip } from './tips'

interface Chat {
  /** From where it was opened. */
  scene: string | null
  /** All that stands in it, the oldest first. */
  messages: readonly ImMessage[]
  /** How close the two are; null: nobody can tell now. */
  findLevel: () => Promise<number | null>
}

/**
 * Asks the server whether a message may go out, and as what. Who may not send it is told why. Once the two have talked,
 * only photos are asked for: whatever else comes between them, the line says it too, and words are there sooner.
 */
export function checkMaySend(chat: () => Chat): Check {
  let haveTalked = false
  return async (message, afterwards) => {
    const isPhoto = message.elementType === ElementType.image
    if (haveTalked && !isPhoto) return message
    const { session } = find('UserStore')
    const auth = await askWithPatience(message)
    if (session?.isClosed) return null
    if (!auth.isSuccess || (isPhoto && !auth.data?.allowSendImg)) {
      explain(auth, message, chat().scene)
      return null
    }
    haveTalked = auth.data?.chatted !== 0
    if (haveTalked) return message
    afterwards(() => void hintOnce(message.receiver, chat().findLevel))
    return message.elementType === ElementType.text ? asGreeting(message, chat()) : message
  }
}

const PATIENCE_MS = 15_000
const AGAIN_MS = 1000

/** What is written in a lift goes out behind it. */
async function askWithPatience(message: ImMessage): Promise<ApiResponse<ChatAuth>> {
  for (;;) {
    const auth = await fetchChatAuth(message.receiver)
    const isSilent = auth.status === 'networkError' || auth.status === 'timeout'
    if (!isSilent || Date.now() - message.time > PATIENCE_MS) return auth
    await new Promise((soon) => setTimeout(soon, AGAIN_MS))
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

/** Tells once in an account's life what comes of writing to each other: the first level. */
async function hintOnce(peer: number, findLevel: Chat['findLevel']) {
  if ((await findLevel()) === 0 && isFirstForAccount('did_show_relationship_tip')) void insertIntimacyHintTip(peer)
}

function explain(auth: ApiResponse<ChatAuth>, { receiver, elementType }: ImMessage, scene: string | null) {
  switch (auth.code) {
    case ChatRefusal.tooManyToday: {
      const from = scene === FATE_SCENE ? '主页打招呼次数不够' : '私聊页面打招呼次数不够'
      return void insertVipTip(receiver, '今日打招呼人数已达上限，开通VIP打招呼次数翻倍！', from)
    }
    case ChatRefusal.tooOften:
      return void insertVipTip(receiver, '24小时内打招呼受限，开通VIP可提升次数上限，', '连续打招呼')
    case ChatRefusal.waitForAnswer:
      return void insertSayHiLimitTip(receiver)
    case ChatRefusal.tooMany:
      return showToast(tr('打招呼人数已达上限'))
  }
  // Only a server that would take words from them says that the two aren't close enough.
  if (elementType === ElementType.image && auth.isSuccess) void showIntimacyImageAlert()
  else showToast(auth.errorMessage || tr('无发送权限'))
}
