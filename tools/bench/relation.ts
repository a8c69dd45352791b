// What the measures of close relations reach for inside the page.
import { navigateTo } from '../../src/core/navigation'
import { find } from '../../src/core/services'
import { UserInfoModel } from '../../src/models/user'
import { sendInvitation } from '../../src/relation/apply/applyApi'
import { intimacyActionsFor } from '../../src/relation/intimacy/intimacyActions'
import { showIntimacyChatSheet } from '../../src/relation/intimacy/showIntimacyChatSheet'
import { acceptRelationRelease, requestRelationRelease } from '../../src/relation/letters/lettersApi'
import { showRelationNookSheet } from '../../src/relation/nook/showRelationNookSheet'
import { fetchFollowers, fetchFollowing, fetchFriends } from '../../src/relation/relationApi'

const SISTERS = 2

const nextFrame = () => new Promise<void>((drawn) => requestAnimationFrame(() => setTimeout(drawn)))

/** Milliseconds until something stands on the screen that was asked for now. */
export async function until(ask: () => unknown, isThere: () => unknown) {
  const from = performance.now()
  void ask()
  while (!isThere()) await nextFrame()
  return performance.now() - from
}

/** A chat whose connection is open: the measures sign in without the steps that follow it. */
export function openChat(peer: number) {
  const { userId, token } = find('UserStore')
  find('ImManager').login(userId, token.peek()!.imToken)
  void navigateTo('/chatDetails', { arguments: peer })
}

/** Somebody whose page is known already. */
export const openPerson = (userId: number) =>
  navigateTo('/personal', { arguments: userId, parameters: { subpage: 'relation' } })

export const openNook = () => showRelationNookSheet('10001-10002', 10_002)
export const openLevels = () =>
  showIntimacyChatSheet({ userId: 10_002 }, { actions: intimacyActionsFor(10_002), openNook: () => openNook() })

const friend = UserInfoModel.of({ userId: 10_014, nickname: '糯米团子' })
export async function openLetter() {
  const config = find('IntimacyConfigService')
  await config.preload()
  return navigateTo('/relationApply', {
    arguments: { targetUser: friend, relationConfig: config.findRelationType(SISTERS) },
  })
}

export const openLists = () => navigateTo('/followFansList')
export const fetchLists = () => Promise.all([fetchFriends(null), fetchFollowing(null), fetchFollowers(null)])

/** Asks to be sisters, with one of the rings there are. */
export async function ask(userId: number, round: number) {
  const answer = await sendInvitation({ userId, typeId: SISTERS, propId: 2 + (round % 3), content: '好吗' })
  if (!answer.isSuccess) throw new Error(answer.errorMessage)
}

export async function askToPart(unionId: string) {
  const { rawData } = await requestRelationRelease(unionId, '再见')
  return (rawData as { data: { record_id: number } }).data.record_id
}
export const agreeToPart = acceptRelationRelease
