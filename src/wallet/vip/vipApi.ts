/*
 * Fetches the membership card, sending the scene as a number: the three greeting scenes share 4,
 * and a scene not listed goes as 1.
 */
import { VipCardModel } from '../../models/vip'
import { AppRequest } from '../../net/AppRequest'

const SCENES: Readonly<Record<string, number>> = {
  获取热气球次数不够: 1,
  升热气球次数不够: 2,
  回复热气球次数不够: 3,
  主页打招呼次数不够: 4,
  私聊页面打招呼次数不够: 4,
  连续打招呼: 4,
  评论次数受限: 5,
  缘分速配次数不够: 6,
}

export const fetchChatCardEntitlements = (scene: string) =>
  AppRequest.get('/api/v1/user/chat_card/entitlementsv2', {
    queryParameters: { scene_type: SCENES[scene] ?? 1 },
    as: VipCardModel,
  })
