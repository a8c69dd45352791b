import { certifyRealName } from '../../account/certifyRealName'
import { refreshMyConfig } from '../../account/ownUser'
import { openPhoneBinding } from '../../account/phoneBinding/bindPhone'
import { showPhoneBindDialog } from '../../account/phoneBinding/showPhoneBindDialog'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { type AppText, tr } from '../../core/translations'
import { int } from '../../models/Model'
import { AppRequest } from '../../net/AppRequest'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showLoading } from '../../ui/loading'
import { successOrToast } from '../../ui/runAction'
import { recordGameTypeHistory } from '../games/gameHistory'
import { playParameters } from '../games/playParameters'

// The person's own room: created if there is none yet, and entered.

const SOURCE = '派对-一起玩'
const NORMAL = 1
// Servers have two numbers for each.
const NO_PHONE: readonly (number | null)[] = [4011, 8022]
const NO_REAL_NAME: readonly (number | null)[] = [4012, 8024]

const postRoomCreate = (title: string) =>
  AppRequest.post('/api/v1/room/create', {
    data: { title, room_mode: NORMAL },
    dataKey: 'room_id',
    as: int,
    countsOnce: true,
  })

const offer = (message: AppText) => showConfirmDialog('create_party_alert_deny', { message: tr(message) })

/** Creates the person's own room, once they have bound a phone or proved who they are if asked to. Null: not created. */
async function createPartyRoom(title = defaultTitle()): Promise<number | null> {
  const answer = await showLoading(() => postRoomCreate(title))
  if (answer.data) return answer.data
  if (NO_PHONE.includes(answer.code)) {
    if (!(await offer('需要绑定手机号才可以创建房间'))) return null
    await openPhoneBinding()
    await refreshMyConfig()
    if (find('UserStore').myConfig.peek()?.phoneNumber) return createPartyRoom(title)
  } else if (NO_REAL_NAME.includes(answer.code)) {
    const isKnown = (await offer('需要实名认证才可以创建房间')) && (await certifyRealName())
    if (isKnown) return createPartyRoom(title)
  } else {
    successOrToast(null, answer, '创建失败')
  }
  return null
}

const defaultTitle = () => (find('UserStore').mineInfo.peek()?.nickname ?? '') + tr('的派对房')

/** Offers to open a room to somebody who has no phone number yet, and found no room with the game. */
export async function offerPhoneBinding() {
  if (await offer('当前暂无该类型游戏房间，你可以创建带领大家一起玩哦~')) void openPartyAfterBind()
}

/** Binds a phone number, and then enters the person's own room. */
async function openPartyAfterBind() {
  if (!(await showPhoneBindDialog())) return
  const known = find('UserStore').mineInfo.peek()?.roomId
  if (known) return find('RoomManager').enterRoom(known, '绑定手机号')
  trackEvent('voice_chat_room_create_start_click')
  const roomId = await createOwnRoom()
  if (roomId) find('RoomManager').enterRoom(roomId, '创建房间')
}

/** Creates the person's own room, and remembers it in their profile. */
async function createOwnRoom(): Promise<number | null> {
  const roomId = await createPartyRoom()
  if (roomId) find('UserStore').mineInfo.change({ roomId })
  return roomId
}

/** Creates the person's own room and enters it, with a game if one is named. */
export async function createOwnRoomAndEnter(gameId?: bigint) {
  const roomId = await createOwnRoom()
  if (!roomId) return
  find('RoomManager').enterRoom(roomId, SOURCE, gameId === undefined ? {} : playParameters(gameId))
  if (gameId !== undefined) recordGameTypeHistory(gameId)
}

/** Enters the person's own room, and creates it first if there is none. */
export async function openOwnPartyRoom() {
  const user = find('UserStore')
  const known = user.mineInfo.peek()?.roomId
  if (known) return find('RoomManager').enterRoom(known, SOURCE)
  if (user.myConfig.peek()?.phoneNumber === '') return openPartyAfterBind()
  trackEvent('voice_chat_room_create_click')
  await createOwnRoomAndEnter()
}

/** Opens the person's own room with a game, to play with somebody invited from a chat. Null: there is no room. */
export async function startPrivateChatGame(gameId: bigint): Promise<number | null> {
  const { mineInfo, myConfig } = find('UserStore')
  if (myConfig.peek()?.phoneNumber === '' && !mineInfo.peek()?.roomId) {
    await offerPhoneBinding()
    return null
  }
  const roomId = mineInfo.peek()?.roomId || (await createOwnRoom())
  if (roomId) find('RoomManager').enterRoom(roomId, '私聊邀请', playParameters(gameId, { awaitsGuest: true }))
  return roomId
}
